namespace Vantorix.Game;

/// <summary>
/// How often a revive was offered and used in this battle, and what is different about the last offer.
/// </summary>
public sealed class Revives
{
    /// <summary>The VIP level that brings a third offer in the first campaign levels.</summary>
    const int VipLevelForThirdOffer = 5;

    /// <summary>Revive offers by the player's campaign level, highest level first.</summary>
    static readonly (int FromLevel, int Offers)[] OffersByLevel = [(100, 5), (68, 4), (36, 3)];

    /// <summary>Whether the ship was revived in this level. Further revives cost more.</summary>
    public static bool HasRevivedInLevel;

    /// <summary>The number of offers so far in this battle, or in this endless run.</summary>
    public int OffersMade;

    /// <summary>The number of ordinary revives used in this battle. Those that sell a booster do not count.</summary>
    public int UsedCount;

    /// <summary>The boss at which the last offer of a campaign battle was made; 0 for none.</summary>
    public int LastOfferBoss;

    /// <summary>
    /// Whether the last offer of a campaign battle sells boosters with the revive, although there is no boss. At a
    /// boss, it usually does.
    /// </summary>
    public bool AreBoostersOffered;

    /// <summary>
    /// Whether the last offer has been prepared. That happens only once, even if the player then reaches a VIP level
    /// that brings another offer.
    /// </summary>
    bool isLastOfferPrepared;

    /// <summary>Returns the number of revive offers in a battle of this mode.</summary>
    internal static int GetMaxOffers(BattleMode mode) => mode.ReviveRules.MaxOffers ?? GetMaxOffers(VipStatus.Level);

    /// <summary>
    /// Returns the number of revive offers in most modes. It depends on the player's campaign level, and in the first
    /// levels on the VIP level.
    /// </summary>
    internal static int GetMaxOffers(int vip)
    {
        foreach ((int fromLevel, int offers) in OffersByLevel)
        {
            if (CampaignRecords.GetHighestOpenLevel() >= fromLevel)
                return offers;
        }
        return vip < VipLevelForThirdOffer ? 2 : 3;
    }

    /// <summary>
    /// Decides what the last offer of a campaign battle sells. Call this before each offer; it does nothing before the
    /// last one.
    /// </summary>
    public void PrepareLastOffer(BattleMode mode)
    {
        bool isLastOffer = OffersMade == GetMaxOffers(mode);
        if (mode.CampaignLevel == 0 || !isLastOffer || isLastOfferPrepared)
            return;
        isLastOfferPrepared = true;
        if (BossNameView.LastCampaignBoss != 0)
            LastOfferBoss = BossNameView.LastCampaignBoss;
        else if (RollBoostersForLastOffer())
            AreBoostersOffered = true;
    }

    /// <summary>
    /// Chances of boosters in the last offer in percent, by wave. They rise with each lost try, up to the maximum.
    /// </summary>
    static readonly Dictionary<int, (int PerTry, int Max)> BoosterChances = new()
    {
        [8] = (3, 30),
        [9] = (5, 50),
        [10] = (7, 70),
    };

    /// <summary>
    /// Decides at random whether the last offer sells boosters, for players who keep failing near the end of their
    /// newest level. After ten lost tries, for example, the chance in wave 10 is 42 percent.
    /// </summary>
    static bool RollBoostersForLastOffer()
    {
        const int FirstLevel = 61;
        const int MinTries = 6;
        const int TriesWithoutChance = 4;
        if (!BoosterChances.TryGetValue(LevelManager.CurrentWaveNumber, out (int PerTry, int Max) chance))
            return false;
        bool isNewestLevel = CampaignRecords.GetHighestOpenLevel() == CurrentBattle.Level;
        if (!isNewestLevel || CampaignRecords.GetHighestOpenLevel(0) < FirstLevel)
            return false;
        int tries = CampaignResult.LostTries;
        int percent = Math.Min(chance.PerTry * (tries - TriesWithoutChance), chance.Max);
        return tries >= MinTries && GameRandom.Range(0, 100) < percent;
    }
}
