namespace Vantorix.Protocol;

/// <summary>
/// A player as others see him: on leaderboards, on his player card, and as an opponent. In the long numbers each digit
/// stands for one ship, card or drone; the leftmost is the first.
/// </summary>
public class User
{
    /// <summary>The name.</summary>
    public string n = "";

    /// <summary>Score for the world leaderboard: <see cref="ScoreOf"/>.</summary>
    public int a;

    /// <summary>Milestone points of the endless mode.</summary>
    public int b;

    /// <summary>The campaign level.</summary>
    public int c;

    /// <summary>Total number of stars.</summary>
    public int d;

    /// <summary>The combat power.</summary>
    public int e;

    /// <summary>Power of the best ship, its highest possible power, and its place in the hangar from 0.</summary>
    public int f;
    public int g;
    public int h;

    /// <summary>Percentage of matches won.</summary>
    public float winRate;

    /// <summary>The id.</summary>
    public string k = "";

    public string idCountry = "";

    /// <summary>Days from the best score to 1 January 2020; negative for later scores.</summary>
    public int timeSpan;

    public int pvpPoint;
    public long listSpaceShip;
    public long listCard;
    public int listMiniShip;
    public int vip;
    public string clanName = "";
    public int clanAvatar;

    /// <summary>Score on the requested leaderboard.</summary>
    public int weight;

    public int[] listEvolve = new int[14];
    public int fvShip;
    public int fvShipSkin;
    public int fvWings;

    /// <summary>Whether the player is logged in to an account.</summary>
    public bool isFb;

    public int offlineAvatar;
    public int[] listDroneSkin = new int[10];
    public int[] listExpertItem = new int[24];

    /// <summary>Player level.</summary>
    public int userLv;

    public int[] listTalentLevel = new int[13];
    public bool isPro;
    public string proTitle = "";
    public int lastSeasonTitle;

    /// <summary>Captain of the crew, his level, and the two co-pilots.</summary>
    public int pu;
    public int pl;
    public int pu1;
    public int pu2;

    /// <summary>Ships 11 to 14.</summary>
    public int[] ns = new int[4];

    /// <summary>Costume of each ship.</summary>
    public int[] co = new int[14];

    /// <summary>Boss rush level.</summary>
    public int br;

    public static int ScoreOf(int level, int stars, int endlessPoints) =>
        endlessPoints + 10_000 * stars + 10_000_000 * level;
}

/// <summary>A player's data as sent to the server, with a summary of the account.</summary>
public class UserScore : User
{
    public UserFootprint? uf;
}
