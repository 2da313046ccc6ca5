namespace Vantorix.Game;

/// <summary>
/// Grants an award from the developers and shows it. Callers must store the award's title first, so that the same award
/// is not granted twice.
/// </summary>
public partial class AwardGranter : SceneSingleton<AwardGranter>
{
    const int CardLevels = 4;
    const int SkinsOfShip = 10;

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

    public List<int> ShownRewardIds = [];
    public List<int> ShownAmounts = [];
    public static AwardItems Items = new();

    // The last award, as shown on the gift screen.
    public static List<AwardEntry> LastEntries = [];
    public static int LastSkin;
    public static string LastTitle = "";

    /// <summary>Grants <see cref="GameState.PendingAward"/>.</summary>
    public void GrantPendingAward(string bindingToken) => GrantAndShow(GameState.PendingAward, bindingToken);

    public void GrantAndShow(Award award, string bindingToken)
    {
        ShownRewardIds = [];
        ShownAmounts = [];
        Items = AwardItems.Parse(award.ItemsJson);
        GrantItems(bindingToken);
        List<int> cards = AwardItems.ParseList(award.CardsJson);
        List<int> skins = AwardItems.ParseList(award.SkinsJson);
        cards.ForEach(GrantCard);
        skins.ForEach(skin => GrantSkin(skin, bindingToken));
        LastTitle = award.Title;
        LastSkin = skins.FirstOrDefault();
        LastEntries =
        [
            .. ShownRewardIds.Zip(ShownAmounts, static (id, value) => new AwardEntry { RewardId = id, Amount = value }),
        ];
        SaveData.Save(false);
        RewardPopup.Instance.ShowItems(ShownRewardIds, ShownAmounts, award.Title, "You have special reward");
    }

    void Show(RewardType id, int amount)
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
    /// Grants a card. The ids count through the four levels of each kind in turn. The card's talent is raised to match.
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
        (int ship, int skin) = ShipAndSkinOf(id);
        Inventory.SetSkinUnlocked($"{ship}{skin}", 1, SkinUnlockType.GiftCode, bindingToken);
    }

    /// <summary>The ids of skins reserve ten numbers for each ship: 23 is skin 3 of ship 3.</summary>
    internal static (int Ship, int Skin) ShipAndSkinOf(int id) => (id / SkinsOfShip + 1, id % SkinsOfShip);
}
