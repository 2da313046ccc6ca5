namespace Vantorix.Game;

/// <summary>
/// Grants an award from the developers and shows it. Callers must store the award's title first, so that the same award
/// is not granted twice.
/// </summary>
public partial class HandleAward : SceneSingleton<HandleAward>
{
    const string Wings =
        "HalloWing AngleWing HawkWing CanivalWing PvPWing InfinityWing CypherWing InfernoWing EvolveWing PhantomWing TransformWing FireIceWing ShieldWing MegaWing EvilWing GoldenWing";
    const int CardLevels = 4;
    const int SkinsOfShip = 10;

    static readonly string[] Cards =
    [
        SaveKeys.CARD_SUPER_TIME,
        SaveKeys.CARD_DAMAGE,
        SaveKeys.CARD_POWER,
        SaveKeys.CARD_SLOW_ENEMY,
        SaveKeys.CARD_SLOW_BULLET,
        SaveKeys.CARD_SHIELD_TIME,
        SaveKeys.CARD_BOMB_DAME,
        SaveKeys.CARD_DRONE_TIME,
        SaveKeys.CARD_QUEST_DROP,
        SaveKeys.CARD_LUCKY_SHIP,
        SaveKeys.CARD_DRONE_DAMAGE,
        SaveKeys.CARD_EVOLVE_TIME,
    ];

    public List<int> listItem1 = [];
    public List<int> listItemValue1 = [];
    public static Set1 set1 = new();

    // The last award, as shown on the gift screen.
    public static List<AwardEntry> ID_Set1 = [];
    public static int ID_Set3;
    public static string Tit = "";

    /// <summary>Grants <see cref="GAMESTATE.award"/>.</summary>
    public void OK_Start(string bindingToken) => Handle(GAMESTATE.award, bindingToken);

    public void Handle(Award award, string bindingToken)
    {
        listItem1 = [];
        listItemValue1 = [];
        set1 = Set1.Parse(award.Set1);
        HandleSet1Final(bindingToken);
        List<int> cards = Set1.ParseList(award.Set2);
        List<int> skins = Set1.ParseList(award.Set3);
        cards.ForEach(SetCard);
        skins.ForEach(skin => SetSkin(skin, bindingToken));
        Tit = award.Tit;
        ID_Set3 = skins.FirstOrDefault();
        ID_Set1 = [.. listItem1.Zip(listItemValue1, static (id, value) => new AwardEntry { id = id, data = value })];
        MGEncryptedData.Save(false);
        UIRewardAll.instance.ShowItem(listItem1, listItemValue1, true, false, -1, award.Tit);
    }

    void Show(TypeRewardAll id, int amount)
    {
        listItem1.Add((int)id);
        listItemValue1.Add(amount);
    }

    /// <summary>Grants the contents of <see cref="set1"/>, in a fixed order.</summary>
    public void HandleSet1Final(string bindingToken)
    {
        foreach ((string field, Action<HandleAward, int, string> grant) in Fields)
        {
            if (set1[field] is var value and not 0)
                grant(this, value, bindingToken);
        }
    }

    /// <summary>
    /// Grants a card. The ids count through the four levels of each kind in turn. The card's talent is raised to match.
    /// </summary>
    public static void SetCard(int card)
    {
        if (card < 1 || card > Cards.Length * CardLevels)
            return;
        DecodeData.Set(Cards[(card - 1) / CardLevels], (card - 1) % CardLevels + 1);
        ItemManager.ConvertCardToTalent(true);
    }

    public static void SetSkin(int skin, string bindingToken) =>
        Inventory.SetUnlockShipSkin(
            $"{skin / SkinsOfShip + 1}{skin % SkinsOfShip}",
            1,
            SkinUnlockType.GiftCode,
            bindingToken
        );
}
