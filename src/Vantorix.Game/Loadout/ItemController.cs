/*
 * Sells single pieces from a fixed price table: each row becomes a grid entry whose callback pays,
 * grants and saves, then rebuilds the grid so that counts, locks and the gold total are current.
 */
namespace Vantorix.Game;

/// <summary>Boosters for gold, one at a time.</summary>
public sealed class ItemController : SingletonPopup<ItemController>
{
    const int LevelOfShips = 9;

    static readonly (TypeRewardAll Good, int Gold)[] Goods =
    [
        (TypeRewardAll.ITEM_POWER, 1000), (TypeRewardAll.ITEM_SUPER, 2000), (TypeRewardAll.ITEM_LIFE, 5000), (TypeRewardAll.ITEM_MISSILE, 4000), (TypeRewardAll.ITEM_SHIELD, 3000),
        (TypeRewardAll.NUM_SPACE2, 500), (TypeRewardAll.NUM_SPACE3, 1000), (TypeRewardAll.NUM_SPACE4, 1500), (TypeRewardAll.NUM_SPACE5, 2000), (TypeRewardAll.NUM_SPACE6, 3000),
        (TypeRewardAll.NUM_SPACE7, 4000),
    ];

    public OfferGrid offers = null!;
    public Text txtGold = null!;

    protected override void Start() => UpdateTextItem();

    void UpdateTextItem()
    {
        offers.Fill([.. Goods.Select(EntryOf)]);
        txtGold.Value = Number(DecodeData.Get(GAMESTATE.GOLD));
    }

    /// <summary>
    /// The label shows a negative owned count as x0. An empty lock text means that the level is
    /// reached.
    /// </summary>
    OfferEntry EntryOf((TypeRewardAll Good, int Gold) row)
    {
        // A good that is no booster's stock falls back to LevelOfShips, so at level 8 its entry
        // still shows the lock text for level 9.
        int from = Array.Find(LoadoutBoosters.All, booster => booster.Stock == row.Good)?.FromLevel ?? LevelOfShips;
        return new(new Prize(row.Good, 1), [new Prize(TypeRewardAll.GOLD, row.Gold)], () => Buy(row.Good, row.Gold))
        {
            Label = "x" + Math.Max(0, Rewards.Owned(row.Good)),
            Lock = DecodeData.Get(GAMESTATE.LEVEL) >= from ? "" : Say(LocalizationKey.title_level_with_value, from),
        };
    }

    void Buy(TypeRewardAll good, int gold)
    {
        // Without a token nothing was paid, so nothing may be granted. The grant below carries the
        // same token.
        if (Purchase.TryPay(new Price(gold), Spending.Booster) is not { } token)
            return;
        Rewards.Grant(good, 1, Spending.Booster.Source, token);
        MGEncryptedData.Save(false);
        UpdateTextItem();
        if (UICustomItem.hasInstance)
            UICustomItem.Instance.Refresh();
    }
}
