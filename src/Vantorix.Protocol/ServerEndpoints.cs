using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Port, paths and request headers of the server.</summary>
public static class ServerEndpoints
{
    public const int Port = 47210;

    public const string Game = "/api1/vx/pack";
    public const string Clan = "/api1/pellorin/pack";
    public const string Reports = "/api1/robin/pack";

    /// <summary>
    /// Public. The first is followed by the name of the settings, such as "Remote" or "Control", the second by
    /// "?zone=Europe/Rome".
    /// </summary>
    public const string Settings = "/settings/";
    public const string Country = "/country";

    /// <summary>News cards of the operator. With "/" and the hash of a picture after it, that picture.</summary>
    public const string NewsCards = "/cards";

    /// <summary>
    /// Appearance of a skin variant. Followed by "sh1/sk0/va3", the numbers of ship, skin and variant.
    /// </summary>
    public const string SkinVariants = "/skins/";

    /// <summary>Follows <see cref="SkinVariants"/>: a hash that changes whenever any skin variant does.</summary>
    public const string SkinVariantVersion = "version";

    /// <summary>
    /// Kept open by every running game. The server counts its players by it, and the game notices when the server is
    /// gone.
    /// </summary>
    public const string LiveConnection = "/stay";

    /// <summary>
    /// Only for the server's owner, who sends the key from its folder. The progress of any player can be read and
    /// replaced.
    /// </summary>
    public const string Clock = "/clock";
    public const string StopServer = "/leave";
    public const string Progress = "/progress";
    public const string ProgressBefore = "/progress/before";
    public const string Correction = "/correction";

    /// <summary>Web pages for the owner, and the path at which his browser logs in to them.</summary>
    public const string OwnerPages = "/pages";
    public const string DaysPage = "/days";
    public const string LevelsPage = "/levels";
    public const string FeedbackPage = "/words";
    public const string ComplaintsPage = "/reports";
    public const string LogPage = "/log";

    /// <summary>
    /// Also for the owner: find the ids behind a name, send a player mail with items, give him a title, ban him from
    /// features, or reset his password.
    /// </summary>
    public const string Players = "/players";
    public const string SendMail = "/letter";
    public const string SetTitle = "/title";
    public const string CloseFeatures = "/close";
    public const string ResetPassword = "/password";

    /// <summary>Data that a player has sent to support.</summary>
    public const string SupportData = "/data";
    public const string OwnerKeyHeader = "owner";

    /// <summary>
    /// Headers that identify the sender: player, device and password. The clan server has its own name for the
    /// password.
    /// </summary>
    public const string PlayerIdHeader = "id";
    public const string DeviceIdHeader = "dv";
    public const string PasswordHeader = "pw";
    public const string ClanPasswordHeader = "pwd";
}

/// <summary>
/// Line that a game receives at <see cref="ServerEndpoints.LiveConnection"/> on connecting, at regular intervals, and whenever the clock is
/// changed. Build identifies the version of the server. A game replaces a local server of another version, unless that
/// one was started by hand and stays.
/// </summary>
public sealed record ServerStatus(
    string Build,
    long UtcMilliseconds,
    [property: JsonPropertyName("Pace")] double ClockSpeed,
    [property: JsonPropertyName("OtherGames")] int OtherGameCount,
    [property: JsonPropertyName("Stays")] bool IsPermanent = false
);
