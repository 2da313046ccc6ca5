/*
 * Tests the matrix, a board of prize slots holding whole items or pieces of items, from the rules
 * for granting prizes up to the buttons that take turns. Some tests call MatrixBoard, MatrixPieces
 * and MatrixItem directly, while others open GachaPopup or MatrixOfferPopup and press buttons
 * between simulated frames. Both kinds work on shared static game state, so a test first grants
 * the crystals, free turns or pieces it depends on. Tests that read slots with FindItem draw a
 * board beforehand with RenewIfDue or Renew.
 */
namespace Vantorix.Tests;

public class MatrixTests : GameTest
{
    [Fact]
    public void Prizes_of_ten_turns_are_granted_even_if_the_game_ends_before_they_are_shown()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        Rewards.Grant(RewardType.Crystal, 180, TransactionSource.None, null);
        Scenes.Load("Home");
        Run(0.1f);
        MatrixBoard.RenewIfDue();
        // A board may hold the same reward twice. Keeping one item per reward stops Sum from
        // counting the same stock two times, which would make one prize look like two.
        MatrixItem[] board =
        [
            .. Enumerable
                .Range(0, MatrixBoard.SlotCount)
                .Select(static slot => MatrixBoard.FindItem(slot)!)
                .DistinctBy(static item => item.Reward),
        ];
        // Pieces and whole items are counted in different places, so this picks the matching
        // counter for each. Ten prizes then raise the total by 10, whatever their mixture.
        int Sum() =>
            board.Sum(static item => item.IsInPieces ? item.CollectedPieces : Rewards.GetOwnedAmount(item.Reward));
        int before = Sum();
        GachaPopup.Show(GachaPopup.Page.Matrix);
        Run(0.2f);
        GameObject.FindFirst<MatrixPage>()!.AllTurnsButton.Clicked.Raise();
        World.RunFrame();
        // Only one frame has passed since the press, so the prizes must already be granted and
        // saved by then, not after the animation.
        TestProfile.Restart();
        // The 180 crystals pay for exactly ten turns, so none are left, and no paid turn may
        // remain that could be taken again after the restart.
        Assert.Equal((0, 0, before + 10), (Rewards.GetOwnedAmount(RewardType.Crystal), MatrixBoard.PaidTurns, Sum()));
    }

    [Fact]
    public void Prize_of_a_free_turn_is_sent_to_the_server_at_once()
    {
        using TestServer server = new();
        server.Connect();
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        MatrixBoard.FreeTurns = 1;
        GachaPopup.Show(GachaPopup.Page.Matrix);
        Run(1);
        // Waits for earlier synchronization to end. Otherwise, IsBusy could be true below for a
        // reason other than the turn.
        TestServer.RunUntil(static () => !ProgressSync.Instance.IsBusy);
        GameObject.FindFirst<MatrixPage>()!.FreeTurnButton.Clicked.Raise();
        // No frame runs between the press and this check, so the click itself has to start the
        // sending.
        Assert.True(ProgressSync.Instance.IsBusy);
    }

    /// <summary>
    /// The "Find it" button is in the same place as the one that sells ten turns. Opening the matrix takes longer than
    /// a double click.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 180)]
    [InlineData(1, 0)]
    public void Second_tap_on_the_way_to_the_matrix_buys_no_turns_before_they_are_visible(float seen, int left)
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        // During its event, the wheel shows an introduction first, so mark that as seen.
        WheelEvent.StartOrEnd();
        WheelEvent.IsExplained = true;
        MatrixBoard.FreeTurns = 0;
        Rewards.Grant(RewardType.Crystal, 180, TransactionSource.None, null);
        ScriptedInput hand = new();
        Input.Source = hand;
        GachaPopup.Show(GachaPopup.Page.Matrix);
        Run(1);
        // The popup is opened once only to learn where the button is, then hidden again, so that
        // both taps can hit the same place.
        Button turns = GameObject.FindFirst<MatrixPage>()!.AllTurnsButton;
        Vector2 place = turns.GetTapPoint();
        GachaPopup.Instance.Hide();
        Run(1);
        // Stands in for the button that leads to the matrix. It covers 720 x 1280 on the popup
        // layer, so a tap at the remembered place hits it, and it switches itself off to prove
        // that it was hit.
        GameObject way = new("Way", parent: new GameObject("Ways").Add<Canvas>().Transform);
        way.Transform.Parent!.GameObject.Get<Canvas>()!.SortingLayer = "Popups";
        way.Add<UIRect>().SizeDelta = new Vector2(720, 1280);
        way.Add<Image>();
        way.Add<Button>().Clicked.Add(() => way.SetActive(false));
        hand.Click(place);
        hand.RunSteps();
        Assert.False(way.IsActiveSelf);
        Run(0.5f);
        GachaPopup.Show(GachaPopup.Page.Matrix);
        Run(seen);
        // After 0.3 seconds the tap must be ignored and all 180 crystals stay. After 1 second the
        // same tap buys ten turns and leaves 0.
        hand.Click(place);
        hand.RunSteps();
        Assert.Equal(left, Rewards.GetOwnedAmount(RewardType.Crystal));
    }

    [Fact]
    public void Piece_bought_after_a_battle_is_shown_even_if_the_player_goes_back_at_once()
    {
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.None, null);
        MatrixOfferPopup offer = MatrixOfferPopup.Instance;
        offer.ShowOffer(MatrixPack.RandomItemS);
        Run(0.5f);
        offer.BuyButton.Clicked.Raise();
        offer.Hide();
        // Hide follows the purchase without a frame in between. The popup has to stay until the
        // bought piece is presented, and it closes by itself later.
        Assert.True(offer.IsShown);
        Run(4);
        Assert.False(MatrixOfferPopup.HasInstance);
        Assert.NotNull(GameObject.Find("[RewardPopup]/Result"));
    }

    [Fact]
    public void Reward_tells_how_many_pieces_are_missing_until_the_item_is_complete()
    {
        MatrixItem item = MatrixItem.FromExpertItem(ExpertItemId.Amplifier);
        RewardList first = new();
        RewardList second = new();
        MatrixPieces.GrantPieces(item, 1, first);
        MatrixPieces.GrantPieces(item, 1, second);
        Assert.Equal((1, 1), (first.Amounts[0], first.MissingPieces));
        // The second piece completes the item, so its list shows an amount of 0 instead of 1 and
        // nothing missing.
        Assert.Equal((0, 0), (second.Amounts[0], second.MissingPieces));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Paid_pieces_beyond_those_that_complete_an_item_are_replaced_by_evolve_stones(int missing)
    {
        MatrixItem wing = MatrixItem.Find(RewardType.Wings2)!;
        RewardList more = new();
        // Leaves the item the given number of pieces short. With 2 missing, the next grant is 5
        // pieces: 2 complete the item and 3 become stones. With 0 missing, the grant is 3 and all
        // become stones.
        MatrixPieces.GrantPieces(wing, wing.TotalPieces - missing, new RewardList());
        MatrixPieces.GrantPieces(wing, missing + 3, more);
        // The stones are the last entry of the list, after any entry for the pieces themselves.
        Assert.Equal((true, 3), (wing.IsFullyUnlocked, Rewards.GetOwnedAmount((RewardType)more.Ids[^1])));
    }

    [Fact]
    public void Turn_pays_an_evolve_stone_for_an_item_completed_after_the_board_was_drawn()
    {
        MatrixBoard.RenewIfDue();
        // Remembers what each slot held when the board was drawn, so that a prize can be traced
        // back by its slot number.
        MatrixItem[] board =
        [
            .. Enumerable.Range(0, MatrixBoard.SlotCount).Select(static slot => MatrixBoard.FindItem(slot)!),
        ];
        foreach (MatrixItem item in board.Where(static item => item.IsInPieces && !item.IsFullyUnlocked))
            item.AddPieces(item.TotalPieces, ItemSource.Matrix, null);
        // Slots that hold whole items are let through unchecked, because only pieces can become
        // useless in this way.
        Assert.All(
            MatrixBoard.TakeTurns(60, "t"),
            prize =>
                Assert.True(
                    !board[prize.Slot].IsInPieces
                        || prize.Reward is >= RewardType.EvolveStone1 and <= RewardType.EvolveStone10
                )
        );
    }

    [Fact]
    public void Each_board_has_various_prizes_and_nothing_that_is_already_owned()
    {
        // Completes the S items that come in pieces, so that there is something each new board has
        // to leave out.
        foreach (MatrixItem skin in MatrixItem.GetItems(MatrixRank.S).Where(static item => item.IsInPieces))
            skin.Unlock(ItemSource.None, null);
        for (int board = 0; board < 100; board++)
        {
            MatrixBoard.Renew();
            // FindItem can return null for a slot, and OfType drops such slots before the prizes
            // are compared.
            MatrixItem[] prizes =
            [
                .. Enumerable.Range(0, MatrixBoard.SlotCount).Select(MatrixBoard.FindItem).OfType<MatrixItem>(),
            ];
            Assert.DoesNotContain(prizes, static prize => prize is { IsInPieces: true, IsFullyUnlocked: true });
            // Only one of them may repeat another.
            Assert.InRange(prizes.Distinct().Count(), prizes.Length - 1, prizes.Length);
        }
    }

    [Theory]
    [InlineData(59, false)]
    [InlineData(61, true)]
    [InlineData(-5, true)]
    public void Board_is_renewed_after_an_hour_or_when_the_clock_was_set_back(int minutesLater, bool isNew)
    {
        MatrixBoard.RenewIfDue();
        DateTime now = TrustedTime.Instance.Now;
        // Moves the end of the cooldown instead of the clock. For 59 it lies 1 minute ahead, so
        // the board stays. For 61 it passed a minute ago. For -5 it lies 65 minutes ahead, more
        // than a full cooldown, which only a clock that was set back can cause.
        PlayerValues.WriteTimestamp(SaveKeys.MatrixCooldownEnd, now.AddMinutes(60 - minutesLater));
        Assert.Equal(isNew, MatrixBoard.RenewIfDue());
    }

    /// <summary>A full set of pieces has already become the item, so it is not exchanged.</summary>
    [Fact]
    public void Leftover_pieces_in_old_saves_are_exchanged_for_stones_once()
    {
        foreach (
            (MatrixRank rank, int item, int pieces) in new[]
            {
                (MatrixRank.S, 6, 79),
                (MatrixRank.A, 10, 15),
                (MatrixRank.A, 15, 3),
            }
        )
            MatrixStock.AddPieces((int)rank, item, pieces);
        Assert.Equal(2, PieceCompensation.PayStones()!.Ids.Count);
        Assert.Null(PieceCompensation.PayStones());
        // Each leftover piece becomes one stone: 79 and 3. The 15 pieces are a full set and bring
        // none, which is why the list above has two entries instead of three.
        Assert.Equal((79, 0, 3), (StoneStock.GetCount(8), StoneStock.GetCount(6), StoneStock.GetCount(1)));
    }
}
