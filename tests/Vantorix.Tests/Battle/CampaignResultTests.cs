/*
 * Checks what a campaign win or loss writes to the saved profile: unlocked level, stars, gold,
 * loss counts, discovered bosses and the estimated skill of the player. Each test first puts the
 * profile into a chosen state, then either finishes a real battle or calls CampaignResult
 * directly, and reads the saved values back. Replays matter most here, since a repeated win must
 * neither pay the first reward again nor undo later progress.
 */
namespace Vantorix.Tests;

public class CampaignResultTests : GameTest
{
    [Fact]
    public void First_win_unlocks_the_next_level_and_each_difficulty_adds_a_star()
    {
        int Stars() => ProtectedData.Get(SaveKeys.LevelStars + 12, 0);
        // Level and difficulty are static, so they are set before the scene loads and the new
        // battle starts with them.
        void Win(int difficulty)
        {
            CurrentBattle.Level = 12;
            CurrentBattle.CampaignDifficulty = difficulty;
            Scenes.Load("Campaign");
            Run(1.8f);
            BattleManager.Instance.FinishWonBattle();
        }
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        // This value and the loss below start above zero, so that the zeros expected after the win
        // prove a reset.
        SaveData.SetInt("TotalTurn0", 5);
        LosingStreakHelp.CountLoss();
        TestBattle.Begin(12);
        Win(Difficulties.Normal);
        Assert.Equal(
            (13, 1, 1, 0, 0),
            (
                ProtectedData.Get(SaveKeys.CampaignLevel),
                Stars(),
                SaveData.GetInt("WinBoss120"),
                SaveData.GetInt("TotalTurn0"),
                LosingStreakHelp.ConsecutiveLosses
            )
        );
        int first = BattleEarnings.Gold;
        Win(Difficulties.Normal);
        Assert.Equal(1, Stars());
        Assert.True(BattleEarnings.Gold < first, "a replay must pay less gold");
        // Two wins have been recorded by now, but only the first may leave a "PlayCampaign" entry.
        Assert.Single(ProfileChangeLog.Instance.RecentChanges, static line => line.Kind == "PlayCampaign");
        Win(Difficulties.Hard);
        Win(Difficulties.Crazy);
        // Normal, Hard and Crazy give one star each. The repeated Normal win gave none, and none
        // of the replays moved the unlocked level past 13.
        Assert.Equal((3, 13), (Stars(), ProtectedData.Get(SaveKeys.CampaignLevel)));
    }

    [Theory]
    [InlineData(0, PlayerSkill.Expert2)]
    [InlineData(2, PlayerSkill.Normal)]
    [InlineData(8, PlayerSkill.Novice2)]
    public void Losses_before_the_first_win_of_a_level_determine_the_estimated_player_skill(
        int losses,
        PlayerSkill skill
    )
    {
        const int First = 13;
        const int Last = 17;
        ProtectedData.Set(SaveKeys.CampaignLevel, First);
        BattleManager battle = TestBattle.Begin(First);
        SessionNotices.HomeVisitCount = 0;
        OperatorSettings.ReadRemoteSettings();
        for (CurrentBattle.Level = First; CurrentBattle.Level <= Last; CurrentBattle.Level++)
        {
            for (int lost = 0; lost < losses; lost++)
                CampaignResult.RecordLoss(battle);
            CampaignResult.RecordWin(battle);
            // A loss after the first win must not count: with 8 losses before it, the level still
            // reports 8 tries and not 9.
            CampaignResult.RecordLoss(battle);
        }
        Assert.Equal(losses, CampaignRecords.GetTriesBeforeFirstWin(Last));
        Assert.Equal(skill, PlayerSegments.GetSkill(Last + 1));
    }

    [Fact]
    public void Last_campaign_level_pays_the_first_win_only_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, GameNumbers.CampaignLevelCount);
        BattleManager battle = TestBattle.Begin(GameNumbers.CampaignLevelCount);
        CampaignResult.RecordWin(battle);
        int first = BattleEarnings.Gold;
        CampaignResult.RecordWin(battle);
        // There is no level after the last one, so the win gives its star while the unlocked level
        // stays where it is.
        Assert.Equal(
            (1, GameNumbers.CampaignLevelCount),
            (
                ProtectedData.Get(SaveKeys.LevelStars + GameNumbers.CampaignLevelCount, 0),
                ProtectedData.Get(SaveKeys.CampaignLevel)
            )
        );
        Assert.True(BattleEarnings.Gold < first, "a replay must pay less gold");
    }

    [Fact]
    public void Beating_an_old_boss_again_keeps_the_later_bosses_unlocked()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 41);
        ProtectedData.Set(SaveKeys.LevelStars + 8, 1);
        // Level 40 goes with boss 10, as level 8 goes with boss 2: one boss every four levels. A
        // win at level 8 must not lower this value, or boss 10 would be hidden again.
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, 40);
        SaveData.SetInt("LevelBossCheck_v2", 1);
        TestBattle.Begin(8);
        BattleManager.Instance.FinishWonBattle();
        Assert.True(BossRecord.IsDiscovered(10));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Boss_counts_as_seen_after_a_defeat_only_if_its_wave_was_reached(int wavesBefore, bool isSeen)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        BattleManager battle = TestBattle.Begin(8);
        // The boss comes in the last wave. With 0 the battle is lost in that wave, with 1 in the
        // wave before it, where the boss has not been met.
        LevelManager.Instance.WaveNumber = LevelManager.Instance.WaveCount - wavesBefore;
        CampaignResult.RecordLoss(battle);
        Assert.Equal(isSeen, BossRecord.IsDiscovered(2));
    }
}
