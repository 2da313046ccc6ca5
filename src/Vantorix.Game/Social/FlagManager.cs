using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Where the player lives. It is looked up once, and known from then on.</summary>
public sealed class FlagManager : TSingleton<FlagManager>
{
    const string CodeKey = "countryCode", Unknown = "unknown";

    readonly List<Action> waiting = [];
    bool isAsking;

    /// <summary>A country is known in this run, be it as "unknown".</summary>
    public static bool gotCountryCode { get; private set; }

    static FlagManager() => World.OnReset(static () => gotCountryCode = false);

    /// <summary>Without a country that has a flag the picture is not there.</summary>
    public static void Show(Image flag, string country)
    {
        string picture = "flags/" + country.ToLowerInvariant();
        flag.GameObject.SetActive(country.Length == 2 && Sprite.Exists(picture));
        if (flag.GameObject.ActiveSelf)
            flag.Sprite = Sprite.Load(picture);
    }

    /// <summary>Empty while it has not been looked up.</summary>
    public static string GetMyContryCode() => MGEncryptedData.GetString(CodeKey);

    public static void SaveCountryCode(string countryCode)
    {
        GAMESTATE.Us.idCountry = countryCode == Unknown ? "" : countryCode;
        MGEncryptedData.SetString(CodeKey, countryCode);
    }

    /// <summary>Calls back when the look-up has ended, whatever it found. Everybody who asks is answered.</summary>
    public void LoadCountryCode(Action onComplete, bool isExtra = false)
    {
        if (GetMyContryCode() != "" || !ServerLink.IsOpen)
        {
            gotCountryCode = GetMyContryCode() != "";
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
            SaveCountryCode(CountryIn(answer));
        gotCountryCode = GetMyContryCode() != "";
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
