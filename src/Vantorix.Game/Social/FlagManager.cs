using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Where the player lives. It is looked up until it is known.</summary>
public sealed class FlagManager : TSingleton<FlagManager>
{
    const string CodeKey = "countryCode", Unknown = "unknown", Folder = "flags/", Globe = "xx";

    readonly List<Action> waiting = [];
    bool isAsking;

    /// <summary>A country is known in this run, be it as "unknown".</summary>
    public static bool gotCountryCode { get; private set; }

    static FlagManager() => World.OnReset(static () => gotCountryCode = false);

    static readonly Lazy<Dictionary<string, string>> names = new(static () => (Assets.Text("Tables/Countries") ?? "").Split('\n')
        .Where(static line => line.Length > 3 && line[0] != '#').ToDictionary(static line => line[..2], static line => line[3..].Trim()));

    /// <summary>As its own people call it.</summary>
    public static string GetCountryName(string country) => names.Value.GetValueOrDefault(country.ToLowerInvariant(), Unknown);

    /// <summary>For the data check: each flag has a name, and each name a flag.</summary>
    internal static IEnumerable<string> Mistakes()
    {
        string[] drawn = [.. Assets.List("Sprites/" + Folder, ".svg").Select(static path => path[^2..]).Where(static code => code != Globe)];
        return names.Value.Keys.Except(drawn).Select(static code => $"Tables/Countries.txt: \"{code}\" has no flag")
            .Concat(drawn.Except(names.Value.Keys).Select(static code => $"Tables/Countries.txt: the flag \"{code}\" has no name"));
    }

    /// <summary>A globe stands for a country that has none, and for one that is not known.</summary>
    public static Sprite GetCountryFlag(string country)
    {
        string picture = Folder + country.ToLowerInvariant();
        return Sprite.Load(country.Length == 2 && Sprite.Exists(picture) ? picture : Folder + Globe);
    }

    /// <summary>Whoever touches a flag is told whose it is.</summary>
    public static void Show(Image flag, string country)
    {
        flag.GameObject.SetActive(true);
        flag.Sprite = GetCountryFlag(country);
        if (!flag.TakesTaps)
            return;
        string name = GetCountryName(country);
        Button button = flag.GameObject.GetOrAdd<Button>();
        button.Enabled = name != Unknown;
        button.OnClick.Set(() => ToastManager.instance.Show(name));
    }

    /// <summary>Empty while it has not been looked up.</summary>
    public static string GetMyCountryCode() => MGEncryptedData.GetString(CodeKey);

    public static void SaveCountryCode(string countryCode)
    {
        GAMESTATE.Us.idCountry = countryCode == Unknown ? "" : countryCode;
        MGEncryptedData.SetString(CodeKey, countryCode);
    }

    /// <summary>Calls back when the look-up has ended, whatever it found. Everybody who asks is answered.</summary>
    public void LoadCountryCode(Action onComplete, bool isExtra = false)
    {
        if (gotCountryCode || GetMyCountryCode() is not ("" or Unknown) || !ServerLink.IsOpen)
        {
            gotCountryCode = GetMyCountryCode() != "";
            onComplete();
            return;
        }
        waiting.Add(onComplete);
        if (isAsking)
            return;
        isAsking = true;
        ServerLink.Read(Doors.Country + "?zone=" + Uri.EscapeDataString(TimeZoneInfo.Local.Id), this, Take);
    }

    void Take(string? answer)
    {
        isAsking = false;
        if (answer != null)
            SaveCountryCode(CountryIn(answer) is var country and not Unknown ? country : DeviceLanguage.Country() ?? Unknown);
        gotCountryCode = GetMyCountryCode() != "";
        Action[] callers = [.. waiting];
        waiting.Clear();
        foreach (Action caller in callers)
            caller();
    }

    static string CountryIn(string answer)
    {
        try
        {
            using JsonDocument json = JsonDocument.Parse(answer);
            return json.RootElement.TryGetProperty("country", out JsonElement country) && country.GetString() is { Length: > 0 } code ? code.ToLowerInvariant() : Unknown;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return Unknown;
        }
    }
}
