namespace Vantorix.Game;

/// <summary>
/// Twelve cards with three levels each. A level costs gold or crystals and requires a number of stars. It raises the
/// talent that has the effect in battle.
/// </summary>
public static class FeatureCards
{
    public const int Levels = 3;

    public static readonly (string Key, string Picture, string Name)[] All =
    [
        (SaveKeys.CARD_SHIELD_TIME, "card-shield", "card_shield"),
        (SaveKeys.CARD_SUPER_TIME, "card-super", "card_super"),
        (SaveKeys.CARD_DAMAGE, "card-damage", "card_damage"),
        (SaveKeys.CARD_POWER, "card-power", "card_power"),
        (SaveKeys.CARD_SLOW_BULLET, "card-slow-bullet", "card_slow_bullet"),
        (SaveKeys.CARD_SLOW_ENEMY, "card-slow-enemy", "card_slow_enemy"),
        (SaveKeys.CARD_BOMB_DAME, "card-bomb-damage", "card_bomb"),
        (SaveKeys.CARD_DRONE_TIME, "card-drone-time", "card_drone_time"),
        (SaveKeys.CARD_QUEST_DROP, "card-quest-drop", "card_quest"),
        (SaveKeys.CARD_LUCKY_SHIP, "card-lucky-ship", "card_lucky"),
        (SaveKeys.CARD_DRONE_DAMAGE, "card-drone-damage", "card_drone_damage"),
        (SaveKeys.CARD_EVOLVE_TIME, "card-evolve-time", "card_evolve"),
    ];

    static readonly (Price Price, int Stars)[] LevelCosts =
    [
        (new(Gold: 5000), 20),
        (new(Crystals: 15), 60),
        (new(Crystals: 40), 150),
    ];

    public static int LevelOf(string key) => Math.Min(Levels, ItemManager.LevelOfCard(key));

    /// <summary>Returns the price and the required stars of the next level, or null if the player owns all.</summary>
    public static (Price Price, int Stars)? NextCostOf(string key)
    {
        int level = LevelOf(key);
        return level < Levels ? LevelCosts[level] : null;
    }

    /// <summary>Three cards are also sold in the store, level by level and without required stars.</summary>
    static readonly Dictionary<string, string> ProductPrefixes = new()
    {
        [SaveKeys.CARD_SUPER_TIME] = "supercard",
        [SaveKeys.CARD_DAMAGE] = "damagecard",
        [SaveKeys.CARD_POWER] = "powercard",
    };

    public static Product? ProductOf(string key) =>
        LevelOf(key) < Levels && ProductPrefixes.TryGetValue(key, out string? name)
            ? ProductCatalog.Find($"{name}{LevelOf(key) + 1}")
            : null;

    /// <summary>The card to select first: super time for a new player, otherwise one that can be bought.</summary>
    public static string Recommended =>
        LevelOf(SaveKeys.CARD_SUPER_TIME) == 0
            ? SaveKeys.CARD_SUPER_TIME
            : All.Select(static card => card.Key)
                .OrderByDescending(static key =>
                    NextCostOf(key) is { } next
                    && next.Stars <= ItemManager.GetAllCurrentStar()
                    && Purchase.CanAfford(next.Price)
                )
                .First();

    /// <summary>Gives the player the first level of super time on the second visit. Returns whether it did.</summary>
    public static bool TryGiveFirstCard()
    {
        const int LastLevelWithoutGift = 7;
        if (DecodeData.Get(SaveKeys.LEVEL) <= LastLevelWithoutGift || LevelOf(SaveKeys.CARD_SUPER_TIME) > 0)
            return false;
        bool isSecondVisit = MGEncryptedData.GetInt(SaveKeys.FIRST_PLAY_CARD) == 1;
        if (isSecondVisit)
            DecodeData.Set(SaveKeys.CARD_SUPER_TIME, 1);
        MGEncryptedData.SetInt(SaveKeys.FIRST_PLAY_CARD, 1);
        return isSecondVisit;
    }

    /// <summary>
    /// Returns how to get the first level for free, so that the player learns about it before buying. Null if there is
    /// no such way or the player has it.
    /// </summary>
    public static string? FreeSourceText(string key)
    {
        if (LevelOf(key) > 0)
            return null;
        if (key == SaveKeys.CARD_SUPER_TIME)
            return Localize("card_present");
        return ItemManager.VipLevelOfCard(key) is { } vip ? Localize("card_vip", vip) : null;
    }

    public static bool TryBuy(string key)
    {
        if (NextCostOf(key) is not { } next)
            return false;
        if (ItemManager.GetAllCurrentStar() < next.Stars)
        {
            ToastManager.instance.Show(Localize("msg_require_star", next.Stars));
            return false;
        }
        int level = LevelOf(key) + 1;
        if (Purchase.TryPay(next.Price, PaymentPurpose.Card) is not { } token)
            return false;
        DecodeData.Set(key, level);
        ItemManager.ConvertCardToTalent(true);
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.Buy, 1);
        AnalyticsManager.Instance.UnlockCard(level, key);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBuyCard(next.Price.Gold > 0 ? 0 : 1, level, key, token);
        return true;
    }
}
