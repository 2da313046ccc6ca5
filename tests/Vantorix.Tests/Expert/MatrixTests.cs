namespace Vantorix.Tests;

public class MatrixTests
{
    public MatrixTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
    }

    [Fact]
    public void A_run_that_the_player_never_sees_is_his_all_the_same()
    {
        DecodeData.Set(GAMESTATE.LEVEL, 40);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 180, TransactionSource.None, null);
        Scenes.Load("Home");
        TestShip.Run(0.1f);
        MatrixBoard.RenewIfDue();
        MatrixItem[] board = [.. Enumerable.Range(0, MatrixBoard.Slots).Select(static slot => MatrixBoard.ItemOf(slot)!).DistinctBy(static item => item.Reward)];
        int Sum() => board.Sum(static item => item.IsInPieces ? item.Collected : Rewards.Owned(item.Reward));
        int before = Sum();
        SpinController.Show(SpinController.Type.Matrix);
        TestShip.Run(0.2f);
        GameObject.FindFirst<MatrixController>()!.btnTurn10.OnClick.Raise();
        World.Tick();
        TestProfile.Restart();
        Assert.Equal((0, 0, before + 10), (Rewards.Owned(TypeRewardAll.CRYSTAL), MatrixBoard.PaidTurns, Sum()));
    }

    [Fact]
    public void What_a_free_turn_brings_goes_to_the_server_at_once()
    {
        using TestServer server = new();
        server.Connect();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        MatrixBoard.FreeTurns = 1;
        SpinController.Show(SpinController.Type.Matrix);
        TestShip.Run(1);
        TestServer.RunUntil(static () => !SyncGameManager.Instance.IsBusy);
        GameObject.FindFirst<MatrixController>()!.btnFree.OnClick.Raise();
        Assert.True(SyncGameManager.Instance.IsBusy);
    }

    /// <summary>"Find it" stands where ten turns are sold, and the way there takes longer than a double click.</summary>
    [Theory]
    [InlineData(0.3f, 180)]
    [InlineData(1, 0)]
    public void Who_presses_the_way_to_the_matrix_again_before_he_can_see_it_buys_no_turns(float seen, int left)
    {
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        // On the days of the wheel's event it explains itself first.
        ItemManager.CheckSpinEvent();
        ItemManager.SetFirstSpinDetail(1);
        MatrixBoard.FreeTurns = 0;
        Rewards.Grant(TypeRewardAll.CRYSTAL, 180, TransactionSource.None, null);
        ScriptedInput hand = new();
        Input.Backend = hand;
        try
        {
            SpinController.Show(SpinController.Type.Matrix);
            TestShip.Run(1);
            Button turns = GameObject.FindFirst<MatrixController>()!.btnTurn10;
            Vector2 place = turns.Place();
            SpinController.Instance.Hide();
            TestShip.Run(1);
            GameObject way = new("Way", parent: new GameObject("Ways").Add<Canvas>().Transform);
            way.Transform.Parent!.GameObject.Get<Canvas>()!.SortingLayer = "Popups";
            way.Add<UIRect>().SizeDelta = new Vector2(720, 1280);
            way.Add<Image>();
            way.Add<Button>().OnClick.Add(() => way.SetActive(false));
            hand.Tap(place);
            hand.Play();
            Assert.False(way.ActiveSelf);
            TestShip.Run(0.5f);
            SpinController.Show(SpinController.Type.Matrix);
            TestShip.Run(seen);
            hand.Tap(place);
            hand.Play();
            Assert.Equal(left, Rewards.Owned(TypeRewardAll.CRYSTAL));
        }
        finally
        {
            Input.Backend = null;
        }
    }

    [Fact]
    public void A_piece_bought_after_a_battle_is_shown_to_who_presses_the_back_key_at_once()
    {
        Rewards.Grant(TypeRewardAll.CRYSTAL, 100, TransactionSource.None, null);
        UIBuyMatrix offer = UIBuyMatrix.Instance;
        offer.ShowOffer(TypeBuyMatrix.RANDOM_ITEM_S);
        TestShip.Run(0.5f);
        offer.btnBuy.OnClick.Raise();
        offer.Hide();
        Assert.True(offer.IsShowed);
        TestShip.Run(4);
        Assert.False(UIBuyMatrix.hasInstance);
        Assert.NotNull(GameObject.Find("[UIRewardAll]/Result"));
    }

    [Fact]
    public void The_piece_that_completes_an_item_says_so_and_the_one_before_tells_what_lacks()
    {
        MatrixItem item = MatrixItem.OfExpert(ExpertItemId.Amplifier);
        RewardList first = new(), second = new();
        MatrixPieces.Add(item, 1, first);
        MatrixPieces.Add(item, 1, second);
        Assert.Equal((1, 1), (first.Amounts[0], first.Missing));
        Assert.Equal((0, 0), (second.Amounts[0], second.Missing));
    }

    [Fact]
    public void Pieces_of_a_skin_tell_what_they_bring_and_a_gift_beside_a_piece_is_marked()
    {
        UIRewardAll popup = UIRewardAll.instance;
        popup.Show(new RewardList().ShowPieces(TypeRewardAll.SKIN_SHIP_42, 2));
        Assert.Equal((true, "+1.2% damage"), (popup.skin2Obj.ActiveSelf, popup.txtBuffDamage.Value));
        popup.Show(new RewardList().ShowPieces(TypeRewardAll.ITEM_SHIELD_FIRE, 1).ShowGift(TypeRewardAll.ITEM_SHIELD, 1));
        Assert.False(popup.skin2Obj.ActiveSelf);
        Assert.Equal([false, true], popup.itemReward.Take(2).Select(static card => card.bonusText!.ActiveSelf));
    }

    /// <summary>Pieces that come together with other things do not say how many are missing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_piece_brings_never_covers_how_many_there_are(bool saysMissing)
    {
        UIRewardAll popup = UIRewardAll.instance;
        popup.Show(saysMissing ? new RewardList().ShowPieces(MatrixItem.Find(TypeRewardAll.SKIN_SHIP_42)!, 2) : new RewardList().ShowPieces(TypeRewardAll.SKIN_SHIP_42, 2));
        TestShip.Run(5);
        Assert.True(popup.uiRewardResult.ActiveSelf);
        Assert.False(popup.skin2Obj.Get<UIRect>()!.WorldBounds.Overlaps(popup.itemReward[0].txtValue.Get<UIRect>()!.WorldBounds));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Pieces_that_were_paid_for_are_never_lost_on_what_is_complete(int missing)
    {
        MatrixItem wing = MatrixItem.Find(TypeRewardAll.SUPER_WING_2)!;
        RewardList more = new();
        MatrixPieces.Add(wing, wing.Pieces - missing, new RewardList());
        MatrixPieces.Add(wing, missing + 3, more);
        Assert.Equal((true, 3), (wing.IsOwned, Rewards.Owned((TypeRewardAll)more.Ids[^1])));
    }

    [Fact]
    public void A_turn_that_stops_on_what_was_completed_since_the_board_was_drawn_pays_a_stone()
    {
        MatrixBoard.RenewIfDue();
        MatrixItem[] board = [.. Enumerable.Range(0, MatrixBoard.Slots).Select(static slot => MatrixBoard.ItemOf(slot)!)];
        foreach (MatrixItem item in board.Where(static item => item.IsInPieces && !item.IsOwned))
            item.AddPieces(item.Pieces, ItemSource.Matrix, null);
        Assert.All(MatrixBoard.Turn(60, "t"), prize => Assert.True(!board[prize.Slot].IsInPieces || prize.Reward is >= TypeRewardAll.EVOLVE_STONE_1 and <= TypeRewardAll.EVOLVE_STONE_10));
    }

    [Fact]
    public void Each_board_covers_all_kinds_of_common_prizes_and_offers_nothing_that_is_owned()
    {
        foreach (MatrixItem skin in MatrixItem.Of(MatrixRank.RANK_S).Where(static item => item.IsInPieces))
            skin.Unlock(ItemSource.NONE, null);
        for (int turn = 0; turn < 100; turn++)
        {
            MatrixBoard.Renew();
            Assert.True(MatrixBoard.ItemOf(4) is null or { IsInPieces: false });
            int[] common = [.. new[] { 0, 2, 6, 8 }.Select(static slot => MatrixBoard.ItemOf(slot)!.Number)];
            Assert.Contains(common, static number => number < 5);
            Assert.Contains(common, static number => number is >= 5 and < 9);
            Assert.Contains(common, static number => number >= 9);
            Assert.NotEqual(MatrixBoard.ItemOf(1)!.Number, MatrixBoard.ItemOf(7)!.Number);
        }
    }

    [Theory]
    [InlineData(59, false)]
    [InlineData(61, true)]
    [InlineData(-5, true)]
    public void The_board_lasts_an_hour_and_no_clock_that_was_set_back_makes_it_last_longer(int minutesLater, bool isNew)
    {
        MatrixBoard.RenewIfDue();
        DateTime now = TrustedTime.Instance.Now;
        ItemManager.WriteTimestamp(GAMESTATE.COUNT_DOWN_MATRIX, now.AddMinutes(60 - minutesLater));
        Assert.Equal(isNew, MatrixBoard.RenewIfDue());
    }

    /// <summary>As many as made the thing whole were no remainder.</summary>
    [Fact]
    public void Old_pieces_are_paid_in_stones_once()
    {
        foreach ((MatrixRank rank, int item, int pieces) in new[] { (MatrixRank.RANK_S, 6, 79), (MatrixRank.RANK_A, 10, 15), (MatrixRank.RANK_A, 15, 3) })
            ItemManager.AddValueItem((int)rank, item, pieces);
        Assert.Equal(2, StoneTransfer.Pay()!.Ids.Count);
        Assert.Null(StoneTransfer.Pay());
        Assert.Equal((79, 0, 3), (ItemManager.GetEvolveStone(8), ItemManager.GetEvolveStone(6), ItemManager.GetEvolveStone(1)));
    }
}
