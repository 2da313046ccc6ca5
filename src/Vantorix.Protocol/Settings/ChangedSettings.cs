namespace Vantorix.Protocol;

/// <summary>Values that the operator has changed. The key determines the type of each value.</summary>
public sealed class ChangedSettings : Dictionary<RemoteSettingKey, object>;
