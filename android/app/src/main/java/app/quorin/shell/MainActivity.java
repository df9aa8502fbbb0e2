package app.quorin.shell;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
