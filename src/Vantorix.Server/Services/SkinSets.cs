using System.Text.Json;

namespace Vantorix.Server;

/// <summary>What skins wear in their variants. A skin's own set goes before the one for all skins.</summary>
static class SkinSets
{
    public static Dictionary<string, string>? Find(SettingsFiles files, int ship, int skin, int variant)
    {
        Dictionary<string, Dictionary<string, string>> sets = JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(files.Read("SkinSets"))!;
        return sets.GetValueOrDefault($"{ship}/{skin}/{variant}") ?? sets.GetValueOrDefault($"{variant}");
    }
}
