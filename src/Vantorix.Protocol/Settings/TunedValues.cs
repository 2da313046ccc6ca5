namespace Vantorix.Protocol;

/// <summary>What an operator says otherwise. The key tells of which kind a value is.</summary>
public sealed class TunedValues : Dictionary<RemoteConfigKey, object>;
