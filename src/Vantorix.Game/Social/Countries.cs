using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The player's own country, and the names and flags of all countries. The server guesses the player's country from the
/// time zone. The game asks for it at every start until it is known.
/// </summary>
public sealed class Countries : PersistentSingleton<Countries>
{
    const string OwnCodeKey = "countryCode";
    const string Unknown = "unknown";
    const string FlagFolder = "flags/";
    const string GlobeFlag = "xx";
    const int CodeLength = 2;

    /// <summary>The names by country code. Each line of the table contains both, such as "it Italia".</summary>
    static readonly Lazy<Dictionary<string, string>> countryNames = new(static () =>
        (Assets.ReadText("Tables/Countries") ?? "")
            .Split('\n')
            .Where(static line => line.Length > CodeLength + 1 && line[0] != '#')
            .ToDictionary(static line => line[..CodeLength], static line => line[CodeLength..].Trim())
    );

    readonly List<Action> waitingCallbacks = [];
    bool isRequesting;

    /// <summary>
    /// Whether the player's country need not be requested any more in this run: it is known, or the server could not
    /// tell it. In the next run, the game asks again for an unknown country.
    /// </summary>
    public static bool IsOwnCodeResolved { get; private set; }

    static Countries() => World.OnReset(static () => IsOwnCodeResolved = false);

    /// <summary>Returns the name in the country's own language.</summary>
    public static string GetName(string country) =>
        countryNames.Value.GetValueOrDefault(country.ToLowerInvariant(), Unknown);

    /// <summary>Reports countries without a flag and flags without a country, for the data check.</summary>
    internal static IEnumerable<string> FindErrors()
    {
        string[] flagCodes =
        [
            .. Assets
                .ListFiles("Sprites/" + FlagFolder, ".svg")
                .Select(static path => path[^CodeLength..])
                .Where(static code => code != GlobeFlag),
        ];
        return countryNames
            .Value.Keys.Except(flagCodes)
            .Select(static code => $"Tables/Countries.txt: \"{code}\" has no flag")
            .Concat(
                flagCodes
                    .Except(countryNames.Value.Keys)
                    .Select(static code => $"Tables/Countries.txt: the flag \"{code}\" has no name")
            );
    }

    /// <summary>Returns a globe if the country is unknown or has no flag.</summary>
    public static Sprite GetFlag(string country)
    {
        string flag = FlagFolder + country.ToLowerInvariant();
        bool hasFlag = country.Length == CodeLength && Sprite.Exists(flag);
        return Sprite.Load(hasFlag ? flag : FlagFolder + GlobeFlag);
    }

    /// <summary>Shows a flag. A tap on it shows the country's name.</summary>
    public static void ShowFlag(Image flag, string country)
    {
        flag.GameObject.SetActive(true);
        flag.Sprite = GetFlag(country);
        if (!flag.ReceivesClicks)
            return;
        string name = GetName(country);
        Button button = flag.GameObject.GetOrAdd<Button>();
        button.Enabled = name != Unknown;
        button.Clicked.SetOnlyListener(() => ToastManager.Instance.Show(name));
    }

    /// <summary>
    /// Returns "" until the country was requested successfully, and "unknown" if the server cannot tell it.
    /// </summary>
    public static string GetOwnCode() => SaveData.GetString(OwnCodeKey);

    public static void SaveOwnCode(string countryCode)
    {
        PlayerSession.OwnProfile.CountryCode = countryCode == Unknown ? "" : countryCode;
        SaveData.SetString(OwnCodeKey, countryCode);
    }

    /// <summary>
    /// Asks the server for the country if it is not known. Calls back when the request has ended, with or without
    /// success.
    /// </summary>
    public void RequestOwnCode(Action onComplete)
    {
        bool isKnown = IsOwnCodeResolved || GetOwnCode() is not ("" or Unknown);
        if (isKnown || !ServerLink.IsOpen)
        {
            IsOwnCodeResolved = GetOwnCode() != "";
            onComplete();
            return;
        }
        waitingCallbacks.Add(onComplete);
        if (isRequesting)
            return;
        isRequesting = true;
        ServerLink.RequestText(
            ServerEndpoints.Country + "?zone=" + Uri.EscapeDataString(TimeZoneInfo.Local.Id),
            this,
            ApplyResponse
        );
    }

    void ApplyResponse(string? answer)
    {
        isRequesting = false;
        if (answer != null)
        {
            string country = ParseCode(answer);
            SaveOwnCode(country != Unknown ? country : DeviceLanguage.GetCountryCode() ?? Unknown);
        }
        IsOwnCodeResolved = GetOwnCode() != "";
        Action[] callbacks = [.. waitingCallbacks];
        waitingCallbacks.Clear();
        foreach (Action callback in callbacks)
            callback();
    }

    static string ParseCode(string answer)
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
