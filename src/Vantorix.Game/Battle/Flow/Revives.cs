namespace Vantorix.Game;

/// <summary>How often the ship can be revived in a battle, and what is special about the last offer.</summary>
public sealed class Revives
{
    /// <summary>Revive offers by the player's campaign level, highest level first.</summary>
    static readonly (int From, int Offers)[] OffersByLevel = [(100, 5), (68, 4), (36, 3)];

    /// <summary>
    /// Chance of a special last revive offer in percent, by wave. It rises with each try beyond the fourth, up to the
    /// maximum.
    /// </summary>
    static readonly Dictionary<int, (int PerTry, int Max)> LastReviveChances = new()
    {
        [8] = (3, 30),
        [9] = (5, 50),
        [10] = (7, 70),
    };

    /// <summary>Whether the ship was revived in this level. Further revives cost more.</summary>
    public static bool HasRevivedInLevel;

    /// <summary>The number of offers so far in this battle, or in this endless run.</summary>
    public int OffersMade;

    /// <summary>The boss at which the last offer of a campaign battle was made; 0 for none.</summary>
    public int LastOfferBoss;

    /// <summary>Whether the last offer is a special one because of <see cref="RollSpecialLastOffer"/>.</summary>
    public bool IsLastOfferSpecial;

    /// <summary>Returns the number of revive offers in a battle of this mode.</summary>
    internal static int GetMaxOffers(BattleMode mode) => mode.Revival.MaxOffers ?? GetMaxOffers(VipStatus.Level);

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
        return vip < 5 ? 2 : 3;
    }

    /// <summary>Notes for which reason the last offer of a campaign battle is made.</summary>
    public void MarkLastOffer(BattleMode mode)
    {
        bool isLastOffer = OffersMade == GetMaxOffers(mode);
        if (
            mode.CampaignLevel == 0
            || !isLastOffer
            || BattleScreen.Instance is not { Revives.HasOfferedLast: false } screen
        )
            return;
        if (BossNameView.LastAnnouncedBoss != 0)
            LastOfferBoss = BossNameView.LastAnnouncedBoss;
        else if (RollSpecialLastOffer())
            IsLastOfferSpecial = true;
        screen.Revives.HasOfferedLast = true;
    }

    /// <summary>
    /// Returns whether the last offer is a special one, for players who keep failing near the end of their newest
    /// level.
    /// </summary>
    static bool RollSpecialLastOffer()
    {
        const int FirstLevel = 61;
        const int MinTries = 6;
        int wave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
        if (!LastReviveChances.TryGetValue(wave, out (int PerTry, int Max) chance))
            return false;
        bool isNewestLevel = CampaignRecords.GetHighestOpenLevel() == CurrentBattle.Level;
        if (!isNewestLevel || CampaignRecords.GetHighestOpenLevel(0) < FirstLevel)
            return false;
        int tries = CampaignResult.LostTries;
        return tries >= MinTries && GameRandom.Range(0, 100) < Math.Min(chance.PerTry * (tries - 4), chance.Max);
    }
}
