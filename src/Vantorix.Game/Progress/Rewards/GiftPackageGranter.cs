namespace Vantorix.Game;

/// <summary>
/// Grants an award from the developers and shows it. Callers must store the award's title first, so that the same award
/// is not granted twice.
/// </summary>
public partial class GiftPackageGranter : SceneSingleton<GiftPackageGranter>
{
    const int CardLevels = 4;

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

    // What the reward popup will show. Reward i has amount i.
    public List<int> ShownRewardIds = [];
    public List<int> ShownAmounts = [];

    /// <summary>The items of the award that is being granted.</summary>
    public static GiftPackageItems Items = new();

    // The last award, as shown on the gift screen.
    public static List<GiftScreenEntry> LastEntries = [];
    public static int LastSkin;
    public static string LastTitle = "";

    public static GiftPackage PendingPackage = new();

    /// <summary>Grants <see cref="PendingPackage"/>.</summary>
    public void GrantPendingPackage(string bindingToken) => GrantAndShow(PendingPackage, bindingToken);

    public void GrantAndShow(GiftPackage award, string bindingToken)
    {
        ShownRewardIds = [];
        ShownAmounts = [];
        Items = GiftPackageItems.Parse(award.ItemsJson);
        GrantItems(bindingToken);
        List<int> cards = GiftPackageItems.ParseList(award.CardsJson);
        List<int> skins = GiftPackageItems.ParseList(award.SkinsJson);
        cards.ForEach(GrantCard);
        skins.ForEach(skin => GrantSkin(skin, bindingToken));
        LastTitle = award.Title;
        LastSkin = skins.FirstOrDefault();
        LastEntries =
        [
            .. ShownRewardIds.Zip(
                ShownAmounts,
                static (id, value) => new GiftScreenEntry { RewardId = id, Amount = value }
            ),
        ];
        SaveData.Save();
        RewardPopup.Instance.ShowItems(ShownRewardIds, ShownAmounts, award.Title, "You have special reward");
    }

    /// <summary>Adds a reward to those that the popup will show.</summary>
    void AddShownReward(RewardType id, int amount)
    {
        ShownRewardIds.Add((int)id);
        ShownAmounts.Add(amount);
    }

    /// <summary>Grants the contents of <see cref="Items"/>, in a fixed order.</summary>
    public void GrantItems(string bindingToken)
    {
        foreach ((string field, FieldGranter grant) in GrantersByField)
        {
            int value = Items[field];
            if (value != 0)
                grant(this, value, bindingToken);
        }
    }

    /// <summary>
    /// Grants a card, and raises its talent to match. Ids 1 to 4 are the four levels of the first card, 5 to 8 those of
    /// the second, and so on.
    /// </summary>
    public static void GrantCard(int id)
    {
        if (id < 1 || id > CardKeys.Length * CardLevels)
            return;
        int index = id - 1;
        int level = index % CardLevels + 1;
        ProtectedData.Set(CardKeys[index / CardLevels], level);
        TalentLevels.ConvertCardsToTalents(true);
    }

    public static void GrantSkin(int id, string bindingToken)
    {
        (int ship, int skin) = SplitSkinId(id);
        Inventory.SetSkinUnlocked($"{ship}{skin}", 1, SkinUnlockType.GiftCode, bindingToken);
    }

    /// <summary>Splits the id of a skin: 3 is skin 3 of ship 1, and 23 is skin 3 of ship 3.</summary>
    internal static (int Ship, int Skin) SplitSkinId(int id) => (id / SkinIdsPerShip + 1, id % SkinIdsPerShip);
}
