using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The player's country, which the game requests until it is known, and the flags of all countries.</summary>
public sealed class FlagManager : PersistentSingleton<FlagManager>
{
    const string CodeKey = "countryCode";
    const string Unknown = "unknown";
    const string Folder = "flags/";
    const string Globe = "xx";

    readonly List<Action> waitingCallbacks = [];
    bool isRequesting;

    /// <summary>Whether the country was requested successfully or is stored, even if it is "unknown".</summary>
    public static bool gotCountryCode { get; private set; }

    static FlagManager() => World.OnReset(static () => gotCountryCode = false);

    static readonly Lazy<Dictionary<string, string>> names = new(static () =>
        (Assets.Text("Tables/Countries") ?? "")
            .Split('\n')
            .Where(static line => line.Length > 3 && line[0] != '#')
            .ToDictionary(static line => line[..2], static line => line[3..].Trim())
    );

    /// <summary>Returns the name in the country's own language.</summary>
    public static string GetCountryName(string country) =>
        names.Value.GetValueOrDefault(country.ToLowerInvariant(), Unknown);

    /// <summary>Returns countries without a flag and flags without a country, for the data check.</summary>
    internal static IEnumerable<string> FindErrors()
    {
        string[] codesOfFlags =
        [
            .. Assets
                .List("Sprites/" + Folder, ".svg")
                .Select(static path => path[^2..])
                .Where(static code => code != Globe),
        ];
        return names
            .Value.Keys.Except(codesOfFlags)
            .Select(static code => $"Tables/Countries.txt: \"{code}\" has no flag")
            .Concat(
                codesOfFlags
                    .Except(names.Value.Keys)
                    .Select(static code => $"Tables/Countries.txt: the flag \"{code}\" has no name")
            );
    }

    /// <summary>Returns a globe if the country is unknown or has no flag.</summary>
    public static Sprite GetCountryFlag(string country)
    {
        string picture = Folder + country.ToLowerInvariant();
        return Sprite.Load(country.Length == 2 && Sprite.Exists(picture) ? picture : Folder + Globe);
    }

    /// <summary>Shows a flag. A tap on it shows the country's name.</summary>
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

    /// <summary>Empty until the country was requested successfully.</summary>
    public static string GetMyCountryCode() => MGEncryptedData.GetString(CodeKey);

    public static void SaveCountryCode(string countryCode)
    {
        GAMESTATE.Us.idCountry = countryCode == Unknown ? "" : countryCode;
        MGEncryptedData.SetString(CodeKey, countryCode);
    }

    /// <summary>
    /// Requests the country if it is not known. Calls back when the request has ended, with or without success.
    /// </summary>
    public void LoadCountryCode(Action onComplete, bool isExtra = false)
    {
        if (gotCountryCode || GetMyCountryCode() is not ("" or Unknown) || !ServerLink.IsOpen)
        {
            gotCountryCode = GetMyCountryCode() != "";
            onComplete();
            return;
        }
        waitingCallbacks.Add(onComplete);
        if (isRequesting)
            return;
        isRequesting = true;
        ServerLink.Read(Doors.Country + "?zone=" + Uri.EscapeDataString(TimeZoneInfo.Local.Id), this, ApplyResponse);
    }

    void ApplyResponse(string? answer)
    {
        isRequesting = false;
        if (answer != null)
        {
            string country = CountryIn(answer);
            SaveCountryCode(country != Unknown ? country : DeviceLanguage.Country() ?? Unknown);
        }
        gotCountryCode = GetMyCountryCode() != "";
        Action[] callers = [.. waitingCallbacks];
        waitingCallbacks.Clear();
        foreach (Action caller in callers)
            caller();
    }

    static string CountryIn(string answer)
    {
        try
        {
            using JsonDocument json = JsonDocument.Parse(answer);
            string? code = json.RootElement.TryGetProperty("country", out JsonElement country)
                ? country.GetString()
                : null;
            return string.IsNullOrEmpty(code) ? Unknown : code.ToLowerInvariant();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return Unknown;
        }
    }
}
