namespace Vantorix.Server;

/// <summary>Finds the country of a time zone. Many devices still use zone names that were given up long ago.</summary>
static class ZoneCountries
{
    /// <summary>
    /// Folder with the time zones of the operating system. Without it, only a few countries are known.
    /// </summary>
    const string Folder = "/usr/share/zoneinfo/";

    /// <summary>Old names for which the operating system's files would give the wrong country.</summary>
    static readonly Dictionary<string, string> OldZoneCountries = new()
    {
        ["Africa/Asmera"] = "er",
        ["Africa/Timbuktu"] = "ml",
        ["America/Coral_Harbour"] = "ca",
        ["America/Virgin"] = "vi",
        ["Antarctica/South_Pole"] = "aq",
        ["Atlantic/Jan_Mayen"] = "sj",
        ["Iceland"] = "is",
        ["Pacific/Ponape"] = "fm",
        ["Pacific/Truk"] = "fm",
        ["Pacific/Yap"] = "fm",
    };

    static readonly Lazy<Dictionary<string, string>> CountriesByZone = new(ReadCountries);

    /// <summary>Returns null for a zone that belongs to no country, such as "UTC".</summary>
    public static string? Find(string zone) => CountriesByZone.Value.GetValueOrDefault(zone);

    static Dictionary<string, string> ReadCountries()
    {
        Dictionary<string, string> countries = new(OldZoneCountries);
        // All current zones, with their countries.
        foreach (string[] columns in ReadColumns("zone.tab", '\t'))
        {
            if (columns is [string country, _, string zone, ..])
                countries[zone] = country.ToLowerInvariant();
        }
        // Old names. Each is a link to a current zone.
        foreach (string[] columns in ReadColumns("tzdata.zi", ' '))
        {
            if (columns is ["L", string zone, string oldName] && countries.TryGetValue(zone, out string? country))
                countries.TryAdd(oldName, country);
        }
        return countries;
    }

    /// <summary>Returns the columns of each line, without comments. A missing file counts as empty.</summary>
    static IEnumerable<string[]> ReadColumns(string file, char separator) =>
        File.Exists(Folder + file)
            ? File.ReadLines(Folder + file)
                .Where(static line => !line.StartsWith('#'))
                .Select(line => line.Split(separator))
            : [];
}
