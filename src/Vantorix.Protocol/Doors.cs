namespace Vantorix.Protocol;

/// <summary>Where the server listens, and what comes with each request.</summary>
public static class Doors
{
    public const int Port = 47210;

    public const string Game = "/api1/vx/pack", Clan = "/api1/pellorin/pack", Reports = "/api1/robin/pack";

    /// <summary>Open to everybody: "Remote", "Control" and "ProfileLog" after the first, "?zone=Europe/Rome" after the second.</summary>
    public const string Settings = "/settings/", Country = "/country";

    /// <summary>The operator's cards, and behind a stroke the picture of that content.</summary>
    public const string Cards = "/cards";

    /// <summary>What a skin wears in one of its variants: "sh1/sk0/va3" after it, with the numbers of ship, skin and variant.</summary>
    public const string Skins = "/skins/";

    /// <summary>Behind that one: changes whenever any of them does.</summary>
    public const string SkinVersion = "version";

    /// <summary>A game holds this one open while it runs: it tells the server that somebody plays, and the game that the server lives.</summary>
    public const string Stay = "/stay";

    /// <summary>Only for the server's owner, who brings the key that lies in its folder. Progress is given and taken, of any player.</summary>
    public const string Clock = "/clock", Leave = "/leave", Progress = "/progress", GameBefore = "/progress/before", Correction = "/correction";

    /// <summary>Pages for the owner, and the door at which his browser proves itself.</summary>
    public const string Pages = "/pages", Days = "/days", Levels = "/levels", Words = "/words", Complaints = "/reports", Log = "/log";

    /// <summary>His as well, for one player: the ids behind a name, a letter with goods, a title, what is closed to whom, and a new password for who has lost his.</summary>
    public const string Players = "/players", Letter = "/letter", Title = "/title", Close = "/close", Password = "/password";

    /// <summary>What a player has handed over for support.</summary>
    public const string Handed = "/data";
    public const string OwnerHeader = "owner";

    /// <summary>Who asks: the player, the device, and the proof. The clan server has its own word for the last.</summary>
    public const string PlayerHeader = "id", DeviceHeader = "dv", PasswordHeader = "pw", ClanPasswordHeader = "pwd";
}

/// <summary>The first line that a game hears at <see cref="Doors.Stay"/>, and again whenever the clock was moved. Build tells one version of the server from another; one that stays was started by hand, and makes room for nobody.</summary>
public sealed record Welcome(string Build, long UtcMilliseconds, double Pace, int OtherGames, bool Stays = false);
