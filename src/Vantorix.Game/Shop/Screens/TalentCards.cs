namespace Vantorix.Game;

/// <summary>
/// Twelve cards with three levels each, such as "longer shields". A level costs gold or crystals and requires a number
/// of stars from the campaign. Each card raises a talent, and that talent has the effect in battle. The parameter "key"
/// stands for a card: its level is stored under this key, such as <see cref="SaveKeys.CardDamage"/>.
/// </summary>
public static class TalentCards
{
    public const int MaxLevel = 3;

    /// <summary>The key, the icon and the text key of each card.</summary>
    public static readonly (string Key, string Picture, string Name)[] All =
    [
        (SaveKeys.CardShieldTime, "card-shield", "talent_card_shield_time"),
        (SaveKeys.CardSuperTime, "card-super", "talent_card_super_time"),
        (SaveKeys.CardDamage, "card-damage", "talent_card_ship_damage"),
        (SaveKeys.CardPower, "card-power", "talent_card_start_power"),
        (SaveKeys.CardSlowBullet, "card-slow-bullet", "talent_card_slow_bullets"),
        (SaveKeys.CardSlowEnemy, "card-slow-enemy", "talent_card_slow_enemies"),
        (SaveKeys.CardBombDamage, "card-bomb-damage", "talent_card_bomb_damage"),
        (SaveKeys.CardDroneTime, "card-drone-time", "talent_card_drone_time"),
        (SaveKeys.CardQuestDrop, "card-quest-drop", "talent_card_quest_items"),
        (SaveKeys.CardLuckyShip, "card-lucky-ship", "talent_card_lucky_ship"),
        (SaveKeys.CardDroneDamage, "card-drone-damage", "talent_card_drone_damage"),
        (SaveKeys.CardEvolveTime, "card-evolve-time", "talent_card_evolve_time"),
    ];

    /// <summary>The price of each level, and the stars that the player needs for it but keeps.</summary>
    static readonly (Price Price, int Stars)[] LevelPrices =
    [
        (new(Gold: 5000), Stars: 20),
        (new(Crystals: 15), Stars: 60),
        (new(Crystals: 40), Stars: 150),
    ];

    /// <summary>
    /// Three cards are also sold in the store, where they need no stars. Their products are called "supercard1",
    /// "supercard2" and so on.
    /// </summary>
    static readonly Dictionary<string, string> ProductPrefixes = new()
    {
        [SaveKeys.CardSuperTime] = "supercard",
        [SaveKeys.CardDamage] = "damagecard",
        [SaveKeys.CardPower] = "powercard",
    };

    public static int GetLevel(string key) => Math.Min(MaxLevel, TalentLevels.GetCardLevel(key));

    /// <summary>Returns the price and the required stars of the next level, or null if the player owns all.</summary>
    public static (Price Price, int Stars)? FindNextPrice(string key)
    {
        int level = GetLevel(key);
        return level < MaxLevel ? LevelPrices[level] : null;
    }

    /// <summary>Returns the product that contains the next level of a card, or null.</summary>
    public static Product? FindProduct(string key) =>
        GetLevel(key) < MaxLevel && ProductPrefixes.TryGetValue(key, out string? prefix)
            ? ProductCatalog.Find($"{prefix}{GetLevel(key) + 1}")
            : null;

    /// <summary>
    /// The card to select first. For a new player, this is the one that makes the super mode of ships last longer;
    /// otherwise, it is one that can be bought.
    /// </summary>
    public static string RecommendedCard
    {
        get
        {
            if (GetLevel(SaveKeys.CardSuperTime) == 0)
                return SaveKeys.CardSuperTime;
            return All.Select(static card => card.Key).FirstOrDefault(CanBuyNextLevel, All[0].Key);
        }
    }

    static bool CanBuyNextLevel(string key) =>
        FindNextPrice(key) is { } next
        && next.Stars <= CampaignRecords.CountAllStars()
        && Purchase.CanAfford(next.Price);

    /// <summary>
    /// Gives the player the first level of the card for the super mode. This happens at their second visit to the cards
    /// after campaign level 7. Returns whether it did.
    /// </summary>
    public static bool TryGiveFirstCard()
    {
        const int LastLevelWithoutGift = 7;
        bool hasCard = GetLevel(SaveKeys.CardSuperTime) > 0;
        if (hasCard || ProtectedData.Get(SaveKeys.CampaignLevel) <= LastLevelWithoutGift)
            return false;
        bool isSecondVisit = SaveData.GetInt(SaveKeys.HasVisitedTalentCards) == 1;
        SaveData.SetInt(SaveKeys.HasVisitedTalentCards, 1);
        if (isSecondVisit)
            ProtectedData.Set(SaveKeys.CardSuperTime, 1);
        return isSecondVisit;
    }

    /// <summary>
    /// Returns how to get the first level for free, so that the player learns about it before buying. Null if there is
    /// no such way or the player has it.
    /// </summary>
    public static string? FindFreeSourceText(string key)
    {
        if (GetLevel(key) > 0)
            return null;
        if (key == SaveKeys.CardSuperTime)
            return Localize("talent_card_gift");
        return VipGrants.FindLevelForCard(key) is { } vip ? Localize("talent_card_free_with_vip", vip) : null;
    }

    public static bool TryBuy(string key)
    {
        if (FindNextPrice(key) is not { } next)
            return false;
        if (CampaignRecords.CountAllStars() < next.Stars)
        {
            ToastManager.Instance.Show(Localize("msg_require_star", next.Stars));
            return false;
        }
        int newLevel = GetLevel(key) + 1;
        if (Purchase.TryPay(next.Price, PaymentPurpose.TalentCard) is not { } token)
            return false;
        ProtectedData.Set(key, newLevel);
        TalentLevels.ConvertCardsToTalents();
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.Buy, 1);
        AnalyticsManager.Instance.ReportTalentCardUnlocked(newLevel, key);
        if (ProfileChangeLog.IsEnabled)
        {
            // The log writes 0 for gold and 1 for crystals.
            int currency = next.Price.Gold > 0 ? 0 : 1;
            ProfileChangeLog.Instance.LogTalentCardPurchase(currency, newLevel, key, token);
        }
        return true;
    }
}
