namespace Vantorix.Protocol;

/// <summary>A player as others see him: on boards, on his card, as an opponent. Digits of the long numbers stand for one ship, card or drone each, the first one in front.</summary>
public class User
{
    /// <summary>The name.</summary>
    public string n = "";

    /// <summary>The score by which the players of the world are ordered: <see cref="ScoreOf"/>.</summary>
    public int a;

    /// <summary>Milestone points of the endless mode.</summary>
    public int b;

    /// <summary>The campaign level.</summary>
    public int c;

    /// <summary>All stars.</summary>
    public int d;

    /// <summary>The combat power.</summary>
    public int e;

    /// <summary>The power of the best ship, its limit, and its place in the hangar from 0.</summary>
    public int f, g, h;

    /// <summary>Won matches in percent.</summary>
    public float winRate;

    /// <summary>The id.</summary>
    public string k = "";

    public string idCountry = "";

    /// <summary>Days from the best score to the first of January 2020.</summary>
    public int timeSpan;

    public int pvpPoint;
    public long listSpaceShip, listCard;
    public int listMiniShip;
    public int vip;
    public string clanName = "";
    public int clanAvatar;

    /// <summary>The score on the board that was asked for.</summary>
    public int weight;

    public int[] listEvolve = new int[14];
    public int fvShip, fvShipSkin, fvWings;

    /// <summary>Signed in with an account.</summary>
    public bool isFb;

    public int offlineAvatar;
    public int[] listDroneSkin = new int[10], listExpertItem = new int[24];

    /// <summary>The player's own level.</summary>
    public int userLv;

    public int[] listTalentLevel = new int[13];
    public bool isPro;
    public string proTitle = "";
    public int lastSeasonTitle;

    /// <summary>The pilot, his level, and the two beside him.</summary>
    public int pu, pl, pu1, pu2;

    /// <summary>Ships 11 to 14.</summary>
    public int[] ns = new int[4];

    /// <summary>Costumes.</summary>
    public int[] co = new int[14];

    /// <summary>The level of the boss rush.</summary>
    public int br;

    public static int ScoreOf(int level, int stars, int endlessPoints) => endlessPoints + 10_000 * stars + 10_000_000 * level;
}

/// <summary>The same as it travels to the server, with a summary of the account.</summary>
public class UserScore : User
{
    public UserFootprint? uf;
}
