/*
 * Covers the weekly mission track: how bosses are counted, what the missions ask for, and how the
 * free rewards and those of the pass are paid. Progress is added per kind of mission, and Claim
 * then pays whatever is due for one quest. Each test begins on a Monday with prepared progress.
 */
namespace Vantorix.Tests;

public class MissionTrackTests : GameTest
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public MissionTrackTests()
    {
        SetClock(Monday);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
    }

    static void SetClock(DateTime now) => DeviceClock.SystemClock = () => now;

    [Fact]
    public void Mission_track_counts_each_boss_once_a_week()
    {
        const MissionTrackKind Bosses = MissionTrackKind.Boss;
        TimeSpan week = MissionTrack.RenewAndGetTimeLeft();
        // Neither the repeated boss 2 nor the number beyond the last boss counts, so the progress
        // is 2 and the lowest uncounted boss is 3.
        foreach (int boss in new[] { 1, 2, 2, GameNumbers.BossCount + 1 })
            MissionTrack.CountBoss(boss);
        Assert.Equal(
            (2, 3, true),
            (MissionTrack.GetProgress(Bosses), MissionTrack.FindUncountedBoss(), MissionTrack.HasClaimable())
        );
        // The next week must begin even if the player never opens the mission track.
        SetClock(Monday + week);
        // Counting a boss starts the new week by itself. Only boss 2 counts in it, so boss 1 is
        // the next one to find.
        MissionTrack.CountBoss(2);
        Assert.Equal(
            (week, 1, 1),
            (MissionTrack.RenewAndGetTimeLeft(), MissionTrack.GetProgress(Bosses), MissionTrack.FindUncountedBoss())
        );
    }

    [Fact]
    public void Boss_missions_ask_new_players_only_for_bosses_that_they_can_have_met()
    {
        int asked = MissionTrack.GetQuest(MissionTrackKind.Boss, MissionTrack.QuestsPerKind - 1).Target;
        // The integer division gives the number of whole groups of levels, and so of bosses, that
        // lie below the lowest level required for the track.
        Assert.InRange(asked, 1, (MissionTrack.MinPlayerLevel - 1) / BossRecord.LevelsPerBoss);
    }

    [Fact]
    public void Missions_pay_their_free_reward_at_once_and_the_other_one_with_the_pass()
    {
        const MissionTrackKind Endless = MissionTrackKind.Endless;
        MissionTrack.RenewAndGetTimeLeft();
        MissionTrack.AddProgress(Endless, 25);
        // A progress of 25 completes the quests 0 and 1. Their free rewards have one and two
        // entries, and the repeated claim gives none.
        Assert.Equal(
            [1, 2, 0],
            new[] { 0, 1, 1 }.Select(static quest => MissionTrack.Claim(Endless, quest)?.Ids.Count ?? 0)
        );
        // The pass makes the same two quests claimable once more, for their other reward.
        MissionTrack.SetPassBought(true);
        Assert.Equal(
            [1, 2, 0],
            new[] { 0, 1, 1 }.Select(static quest => MissionTrack.Claim(Endless, quest)?.Ids.Count ?? 0)
        );
        MissionTrack.AddProgress(Endless, 100);
        // Both rewards are of the same kind, so they form a single entry.
        Assert.Equal(12, MissionTrack.Claim(Endless, 2)!.Amounts.Single());
        Assert.Null(MissionTrackGift.All[0].Claim());
    }
}
