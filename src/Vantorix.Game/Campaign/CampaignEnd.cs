namespace Vantorix.Game;

/// <summary>Once the last boss has fallen there is no next level: the way leads back to the stars that are still missing.</summary>
public static class CampaignEnd
{
    const string Battles = "CampaignBattles";
    const int AllStars = 3;

    /// <summary>The next level, which tells of all others that they were won, does not exist: the last one's star does.</summary>
    public static bool IsReached => DecodeData.Get(GAMESTATE.PASS_CAMPAIGN + GameNumbers.MAX_LEVEL, 0) > 0;

    /// <summary>The first of the levels with the fewest stars; 0 when none lacks one.</summary>
    public static int NextStar => NextStarAfter(0);

    /// <summary>The same, looked for from that level on, and then from the beginning.</summary>
    public static int NextStarAfter(int played)
    {
        int level = Enumerable.Range(played, GameNumbers.MAX_LEVEL).Select(static place => place % GameNumbers.MAX_LEVEL + 1).MinBy(UIChooseLevel.StarsOf);
        return UIChooseLevel.StarsOf(level) < AllStars ? level : 0;
    }

    /// <summary>Who flew before battles were counted has at least won every level.</summary>
    public static int BattlesFlown => Math.Max(GameNumbers.MAX_LEVEL, MGEncryptedData.GetInt(Battles));

    public static void CountBattle() => MGEncryptedData.AddInt(Battles, 1);

    public static bool IsWonNow(bool isWon) => isWon && GameManager.levelScene == GameNumbers.MAX_LEVEL;
}
