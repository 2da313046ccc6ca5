namespace Vantorix.Game;

/// <summary>The daily challenge that the player has chosen, and what it has brought so far.</summary>
public static class CurrentChallenge
{
    public static ChallengePrize Prize;
    public static int Difficulty = Difficulties.Normal;

    /// <summary>
    /// Links the payment for this battle to its rewards in the log. A battle that a developer starts directly has no
    /// payment, but needs a token, too.
    /// </summary>
    public static string Token = BindingTokens.Create();

    /// <summary>Whether enemies and rocks of this wave can drop the prize.</summary>
    public static bool CanDropPrize;

    /// <summary>
    /// The wave in which a prize other than gold drops for the first time. After that, it is 0, and the bosses can drop
    /// the prize.
    /// </summary>
    public static int PrizeWave;

    /// <summary>The number of items, or the gold from rocks, that was already granted.</summary>
    public static int GrantedAmount;

    /// <summary>The gold from enemies, without any bonus. It is paid at the end.</summary>
    public static int CollectedGold;
}
