using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Port, paths and request headers of the server.</summary>
public static class ServerEndpoints
{
    public const int Port = 47210;

    // Requests of the game, with one path for each part of the server. The paths must not change, because older
    // versions of the game use them.

    /// <summary>Takes a <see cref="BaseRequest"/>.</summary>
    public const string Game = "/api1/vx/pack";

    /// <summary>Takes a <see cref="ClanBaseRequest"/>.</summary>
    public const string Clan = "/api1/pellorin/pack";

    /// <summary>Takes a <see cref="ReportBaseRequest"/>.</summary>
    public const string Reports = "/api1/robin/pack";

    // Open to everybody.

    /// <summary>Settings of the operator. Followed by their name, such as "Remote" or "Control".</summary>
    public const string Settings = "/settings/";

    /// <summary>Country of a time zone. Followed by "?zone=" and the zone, such as "Europe/Rome".</summary>
    public const string Country = "/country";

    /// <summary>News cards of the operator. Followed by "/" and a hash, the picture with that hash.</summary>
    public const string NewsCards = "/cards";

    /// <summary>
    /// Appearance of a skin variant. Followed by "sh1/sk0/va3", the numbers of ship, skin and variant.
    /// </summary>
    public const string SkinVariants = "/skins/";

    /// <summary>
    /// Can follow <see cref="SkinVariants"/> instead. Returns a hash that changes whenever any skin variant does.
    /// </summary>
    public const string SkinVariantVersion = "version";

    /// <summary>
    /// Kept open by every running game. The server counts its players by it, and the game notices when the server is
    /// gone.
    /// </summary>
    public const string LiveConnection = "/stay";

    // Commands of the server's operator, who sends the key from the server's folder with each of them.

    /// <summary>Moves the server's clock, or changes its speed.</summary>
    public const string Clock = "/clock";

    /// <summary>Shuts the server down, so that a newer one can take its place.</summary>
    public const string StopServer = "/leave";

    /// <summary>Reads or replaces the progress of a player.</summary>
    public const string Progress = "/progress";

    /// <summary>Gives a player back the progress that he had before it was last replaced.</summary>
    public const string RestoreProgress = "/progress/before";

    /// <summary>Corrects some of a player's totals, such as his crystals.</summary>
    public const string Correction = "/correction";

    /// <summary>Finds the ids behind a player's name.</summary>
    public const string Players = "/players";

    /// <summary>Sends a player mail, which can contain items.</summary>
    public const string SendMail = "/letter";

    /// <summary>Gives a player a title.</summary>
    public const string SetTitle = "/title";

    /// <summary>Bans a player from some features, such as the chat.</summary>
    public const string BanFromFeatures = "/close";

    /// <summary>Gives an account a new password.</summary>
    public const string ResetPassword = "/password";

    /// <summary>Reads the data that a player has sent to support.</summary>
    public const string SupportData = "/data";

    // Web pages for the operator.

    /// <summary>Here the operator's browser logs in to the pages.</summary>
    public const string OperatorPages = "/pages";

    /// <summary>How many people have played on each day, and how long.</summary>
    public const string DaysPage = "/days";

    /// <summary>How often each campaign level is won and lost.</summary>
    public const string LevelsPage = "/levels";

    /// <summary>What players have written about the game.</summary>
    public const string FeedbackPage = "/words";

    /// <summary>Players whom others have reported.</summary>
    public const string AbuseReportsPage = "/reports";

    /// <summary>The profile changes of a player.</summary>
    public const string LogPage = "/log";

    // Request headers that identify the sender.
    public const string OperatorKeyHeader = "owner";
    public const string PlayerIdHeader = "id";
    public const string DeviceIdHeader = "dv";
    public const string PasswordHeader = "pw";

    /// <summary>The clan server has its own name for the header with the password.</summary>
    public const string ClanPasswordHeader = "pwd";
}

/// <summary>
/// A line that games receive at <see cref="ServerEndpoints.LiveConnection"/>: when they connect, at regular intervals,
/// and whenever the clock is changed.
/// </summary>
/// <param name="Build">
/// Identifies the version of the server. A game replaces a local server of another version, unless that one is
/// permanent.
/// </param>
/// <param name="IsPermanent">Whether the server keeps running after the last game has disconnected.</param>
public sealed record ServerStatus(
    string Build,
    long UtcMilliseconds,
    [property: JsonPropertyName("Pace")] double ClockSpeed,
    [property: JsonPropertyName("OtherGames")] int OtherGameCount,
    [property: JsonPropertyName("Stays")] bool IsPermanent = false
);
