namespace Vantorix.Server;

/// <summary>
/// Colours and sprites of the skins' variants. An entry for a single skin takes precedence over the one for all skins.
/// </summary>
public sealed class SkinVariants : Dictionary<string, Dictionary<string, string>>
{
    public Dictionary<string, string>? Find(int ship, int skin, int variant) =>
        this.GetValueOrDefault($"{ship}/{skin}/{variant}") ?? this.GetValueOrDefault($"{variant}");
}
