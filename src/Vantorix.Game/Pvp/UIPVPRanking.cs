namespace Vantorix.Game;

[Unbuilt("the ranking of matches between players")]
public partial class UIPVPRanking : Component
{
    public static UIPVPRanking? instance;

    /// <summary>The player's place moves up or down just now.</summary>
    public static bool isJumpingRank;
}
