namespace Vantorix.Tests;

public class GrantTests
{
    static readonly TypeRewardAll[] KeptByServers =
        [TypeRewardAll.CLAN_GOLD, TypeRewardAll.CLAN_POINT, TypeRewardAll.BOSS_RUSH_POINT, TypeRewardAll.DAILY_QUEST_POINT, TypeRewardAll.WEEKLY_QUEST_POINT];

    public GrantTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.SetPVPEnergy(-100);
    }

    [Fact]
    public void Everything_grantable_arrives_and_has_a_picture()
    {
        List<TypeRewardAll> lost = [], unseen = [];
        foreach (TypeRewardAll id in Enum.GetValues<TypeRewardAll>().Except(KeptByServers).Where(static id => id != TypeRewardAll.NONE))
        {
            MGEncryptedData.DeleteAll(false);
            DecodeData.Set(GAMESTATE.Energy_Time, 1);
            TypeRewardAll granted = Rewards.Grant(id, 1, TransactionSource.Chest, "token");
            if (Rewards.Owned(granted) < 1)
                lost.Add(id);
            if (Rewards.Icon(id) is not { } icon || icon == Sprite.White)
                unseen.Add(id);
        }
        Assert.Empty(lost);
        Assert.Empty(unseen);
    }

    [Fact]
    public void Nothing_changes_nothing_and_a_price_that_is_too_high_takes_nothing()
    {
        Rewards.Grant(TypeRewardAll.PIECE, 30, TransactionSource.Chest, null);
        Assert.Equal(TypeRewardAll.NONE, Rewards.Grant(TypeRewardAll.PIECE, 0, TransactionSource.Chest, null));
        Assert.False(Rewards.TryPay(TypeRewardAll.PIECE, 31, TransactionSource.Chest, null));
        Assert.Equal(30, ItemManager.GetPiece());
        Assert.True(Rewards.TryPay(TypeRewardAll.PIECE, 30, TransactionSource.Chest, null));
        Rewards.Grant(TypeRewardAll.PIECE, int.MaxValue, TransactionSource.Chest, null);
        Rewards.Grant(TypeRewardAll.PIECE, 5, TransactionSource.Chest, null);
        Assert.Equal(int.MaxValue, ItemManager.GetPiece());
    }

    [Theory]
    [InlineData("""{"gold":500,"Stone3":2}""", "", "", "GOLD 500, EVOLVE_STONE_3 2")]
    [InlineData("""{"PvPWing":1,"cosHalloween":4,"SkinDrone10":3}""", "", "", "SUPER_WING_6 0, DRONE10_SKIN2 1, SHIP_COSTUME_4 0")]
    [InlineData("no JSON at all", """{"Data":[14,49]}""", """{"Data":[7]}""", "")]
    public void An_award_grants_all_three_sets_and_shows_the_first(string set1, string set2, string set3, string shown)
    {
        HandleAward.Instance.Handle(new Award("Thanks", set1, set2, set3), "token");
        Assert.Equal(shown, string.Join(", ", HandleAward.Instance.listItem1.Zip(HandleAward.Instance.listItemValue1, static (id, amount) => $"{(TypeRewardAll)id} {amount}")));
        Assert.Equal(set2 == "" ? 0 : 2, DecodeData.Get(GAMESTATE.CARD_SLOW_ENEMY));
        Assert.Equal(set3 == "" ? 0 : 1, DecodeData.Get("SkinDC17"));
    }

    [Fact]
    public void A_long_list_is_shown_page_by_page()
    {
        UIRewardAll popup = UIRewardAll.instance;
        popup.ShowItem([.. Enumerable.Repeat(1, 14)], [.. Enumerable.Repeat(1500, 14)]);
        popup.ClickSkipAnim();
        Assert.Equal(12, popup.itemReward.Count(static row => row.GameObject.Active));
        popup.ClickClaim();
        popup.ClickSkipAnim();
        Assert.Equal(2, popup.itemReward.Count(static row => row.GameObject.Active));
        popup.ClickClaim();
        Assert.False(popup.IsOpen);
    }

    [Fact]
    public void A_frozen_gift_waits_until_it_is_taken_and_melts_once()
    {
        ItemManager.numPower = 0;
        UIFrozenGift gift = Templates.Create("UI/FrozenGift", active: false).Get<UIFrozenGift>()!;
        Assert.Equal((0, 3, 3), (UIFrozenGift.Waiting(2), UIFrozenGift.Waiting(3), UIFrozenGift.Waiting(9)));
        gift.ShowFor(3);
        gift.ClickSkip();
        Assert.Equal(3, UIFrozenGift.Waiting(12));
        gift.ShowFor(3);
        gift.ClickFree();
        gift.ClickFree();
        Assert.Equal((1500, 1, 1), (GoldInapp.gold, GoldInapp.crystal, Rewards.Owned(TypeRewardAll.ITEM_POWER)));
        Assert.Equal((0, 10), (UIFrozenGift.Waiting(9), UIFrozenGift.Waiting(12)));
        Assert.False(ItemManager.isFrozenChest);
    }

    /// <summary>The picture of a skin has the colours that the ship wears afterwards.</summary>
    [Fact]
    public void A_skin_looks_the_same_as_a_prize_and_on_the_ship()
    {
        foreach (TypeRewardAll id in Enum.GetValues<TypeRewardAll>())
        {
            if (Rewards.SkinOf(id) is { } skin)
                Assert.Same(Sprite.Load(ShipLooks.SpriteOf(int.Parse(skin[..^1])), ShipLooks.PaletteOf(skin[^1] - '0')), Rewards.Icon(id));
        }
    }
}
