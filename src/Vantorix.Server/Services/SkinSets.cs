namespace Vantorix.Server;

/// <summary>What skins wear in their variants. A skin's own set goes before the one for all skins.</summary>
public sealed class SkinSets : Dictionary<string, Dictionary<string, string>>
{
    public Dictionary<string, string>? Find(int ship, int skin, int variant) => this.GetValueOrDefault($"{ship}/{skin}/{variant}") ?? this.GetValueOrDefault($"{variant}");
}
