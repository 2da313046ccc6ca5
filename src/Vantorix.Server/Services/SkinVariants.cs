namespace Vantorix.Server;

/// <summary>
/// Colours and sprites of the skins' variants. The key of an entry is the number of the variant, for all skins, or
/// "ship/skin/variant" for a single one, which takes precedence.
/// </summary>
public sealed class SkinVariants : Dictionary<string, Dictionary<string, string>>
{
    public Dictionary<string, string>? Find(int ship, int skin, int variant) =>
        this.GetValueOrDefault($"{ship}/{skin}/{variant}") ?? this.GetValueOrDefault($"{variant}");
}
