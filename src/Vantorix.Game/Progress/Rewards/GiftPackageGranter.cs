namespace Vantorix.Game;

/// <summary>
/// Grants the gift packages of the developers and shows what was in them. It does not check whether the player has
/// already received the same package.
/// </summary>
public static partial class GiftPackageGranter
{
    const int LevelsPerCard = 4;

    /// <summary>The ids of ship skins reserve this many numbers for each ship.</summary>
    const int SkinIdsPerShip = 10;

    /// <summary>Keys under which the levels of the cards are stored, in the order of the cards' ids.</summary>
    static readonly string[] CardKeys =
    [
        SaveKeys.CardSuperTime,
        SaveKeys.CardDamage,
        SaveKeys.CardPower,
        SaveKeys.CardSlowEnemy,
        SaveKeys.CardSlowBullet,
        SaveKeys.CardShieldTime,
        SaveKeys.CardBombDamage,
        SaveKeys.CardDroneTime,
        SaveKeys.CardQuestDrop,
        SaveKeys.CardLuckyShip,
        SaveKeys.CardDroneDamage,
        SaveKeys.CardEvolveTime,
    ];

    /// <summary>The title of the last package since the game was started, for the gift screen.</summary>
    public static string LastTitle { get; private set; } = "";

    /// <summary>The first skin and all items of that package.</summary>
    public static IReadOnlyList<RewardEntry> LastRewards { get; private set; } = [];

    /// <summary>Returns the shown rewards. Cards and skins are granted, but not shown.</summary>
    public static RewardList GrantAndShow(GiftPackage package, string bindingToken)
    {
        RewardList rewards = new(bindingToken) { Title = package.Title };
        GrantItems(GiftPackageItems.Parse(package.ItemsJson), rewards);
        List<int> cards = GiftPackageIds.Parse(package.CardsJson);
        List<int> skins = GiftPackageIds.Parse(package.SkinsJson);
        cards.ForEach(GrantCard);
        skins.ForEach(skin => GrantSkin(skin, bindingToken));
        LastTitle = package.Title;
        LastRewards = [.. skins.Take(1).Where(static skin => skin > 0).Select(CreateSkinEntry), .. rewards.Entries];
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        return rewards;
    }

    /// <summary>Grants the items in the order of the table, and adds them to the rewards.</summary>
    static void GrantItems(GiftPackageItems items, RewardList rewards)
    {
        foreach ((string field, FieldGranter grant) in GrantersByField)
        {
            int value = items[field];
            if (value != 0)
                grant(items, value, rewards);
        }
    }

    /// <summary>
    /// Grants a card, and raises its talent to match. Ids 1 to 4 are the four levels of the first card, 5 to 8 those of
    /// the second, and so on.
    /// </summary>
    static void GrantCard(int id)
    {
        if (id < 1 || id > CardKeys.Length * LevelsPerCard)
            return;
        int index = id - 1;
        int level = index % LevelsPerCard + 1;
        ProtectedData.Set(CardKeys[index / LevelsPerCard], level);
        TalentLevels.ConvertCardsToTalents();
    }

    static void GrantSkin(int id, string bindingToken)
    {
        (int ship, int skin) = SplitSkinId(id);
        Inventory.SetSkinUnlocked($"{ship}{skin}", 1, SkinUnlockType.GiftCode, bindingToken);
    }

    static RewardEntry CreateSkinEntry(int id)
    {
        (int ship, int skin) = SplitSkinId(id);
        return new RewardEntry(NumberedRewards.FindShipSkin(ship, skin), Amount: 0);
    }

    /// <summary>Splits the id of a skin: 3 is skin 3 of ship 1, and 23 is skin 3 of ship 3.</summary>
    static (int Ship, int Skin) SplitSkinId(int id) => (id / SkinIdsPerShip + 1, id % SkinIdsPerShip);
}
