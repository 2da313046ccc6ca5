namespace Vantorix.Tests;

public class ArenaTests
{
    const int Hearts = ArenaRules.Hearts;

    public ArenaTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        Rewards.Grant(TypeRewardAll.CRYSTAL, 20, TransactionSource.Cheat, null);
    }

    static void Begin(string match)
    {
        ItemManager.SetPVPEnergy(100);
        Assert.True(Stakes.Take(new(match, "", DateTime.UnixEpoch, 10, worth: new(PVPType.PVPArena, false, 20, 0, 15, ["rival"]))));
    }

    static void Fly(string match, MatchOutcome outcome)
    {
        Begin(match);
        Stakes.Settle(match, outcome);
    }

    [Fact]
    public void A_heart_goes_with_the_match_and_comes_back_with_a_win_or_when_it_was_called_off()
    {
        Assert.True(ArenaRun.Join());
        Assert.False(ArenaRun.Join());
        Begin("a");
        // Whoever ends the game now has saved nothing, and gets nothing before the server has told.
        Assert.Equal((Hearts - 1, true), (ArenaRun.Hearts, ArenaRun.IsUndecided));
        Assert.Null(ArenaRun.Claim());
        Stakes.Settle("a", MatchOutcome.CalledOff);
        Fly("b", MatchOutcome.Won);
        Stakes.Settle("b", MatchOutcome.Won);
        Assert.Equal((Hearts, 1), (ArenaRun.Hearts, ArenaRun.Wins));
        foreach (string match in (string[])["c", "d", "e"])
            Fly(match, MatchOutcome.Lost);
        Assert.Equal(ArenaState.LoseFinish, ArenaRun.State);
        int gold = Rewards.Owned(TypeRewardAll.GOLD);
        Assert.NotNull(ArenaRun.Claim());
        Assert.Null(ArenaRun.Claim());
        Assert.Equal((gold + 2000, ArenaState.Joinable), (Rewards.Owned(TypeRewardAll.GOLD), ArenaRun.State));
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 7)]
    [InlineData(2, 4)]
    public void Twelve_wins_are_paid_by_the_hearts_that_are_left_and_close_the_arena_for_the_day(int losses, int crystals)
    {
        ArenaRun.Join();
        int before = Rewards.Owned(TypeRewardAll.CRYSTAL);
        for (int match = 0; match < ArenaRules.MostWins + losses; match++)
            Fly("m" + match, match < losses ? MatchOutcome.Lost : MatchOutcome.Won);
        Assert.Equal((ArenaState.WinFinish, true), (ArenaRun.State, ArenaRun.IsClosed));
        ArenaRun.Claim();
        Assert.Equal(before + crystals, Rewards.Owned(TypeRewardAll.CRYSTAL) - WinStreakCrystals);
        Assert.False(ArenaRun.Join());
    }

    /// <summary>Wins in a row are paid in the arena, too.</summary>
    static int WinStreakCrystals => WinStreak.Steps.Take(ItemManager.GetCurrentStageStreak()).Where(static step => step.Prize.Id == TypeRewardAll.CRYSTAL).Sum(static step => step.Prize.Amount);
}
