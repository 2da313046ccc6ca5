namespace Vantorix.Game;

/// <summary>
/// Grants an award from the developers and shows it. Callers must store the award's title first, so that the same award
/// is not granted twice.
/// </summary>
public partial class AwardGranter : SceneSingleton<AwardGranter>
{
    const string WingField =
        "HalloWing AngleWing HawkWing CanivalWing PvPWing InfinityWing CypherWing InfernoWing EvolveWing PhantomWing TransformWing FireIceWing ShieldWing MegaWing EvilWing GoldenWing";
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
        RewardPopup.Instance.ShowItems(ShownRewardIds, ShownAmounts, true, false, -1, award.Title);
    }

    void Show(RewardType id, int amount)
    {
        ShownRewardIds.Add((int)id);
        ShownAmounts.Add(amount);
    }

    /// <summary>Grants the contents of <see cref="Items"/>, in a fixed order.</summary>
    public void GrantItems(string bindingToken)
    {
        foreach ((string field, Action<AwardGranter, int, string> grant) in GrantersByField)
        {
            if (Items[field] is var value and not 0)
                grant(this, value, bindingToken);
        }
    }

    /// <summary>
    /// Grants a card. The ids count through the four levels of each kind in turn. The card's talent is raised to match.
    /// </summary>
    public static void GrantCard(int card)
    {
        if (card < 1 || card > CardKeys.Length * CardLevels)
            return;
        ProtectedData.Set(CardKeys[(card - 1) / CardLevels], (card - 1) % CardLevels + 1);
        PlayerState.ConvertCardsToTalents(true);
    }

    public static void GrantSkin(int skin, string bindingToken) =>
        Inventory.SetSkinUnlocked(
            $"{skin / SkinsOfShip + 1}{skin % SkinsOfShip}",
            1,
            SkinUnlockType.GiftCode,
            bindingToken
        );
}
