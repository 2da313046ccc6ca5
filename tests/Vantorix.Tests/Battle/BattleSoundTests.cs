/*
 * Checks which sounds a player can hear while a battle is in play, while a revive is offered and
 * once the result is showing. Some tests use IsHeard, which starts an effect and looks for a rise
 * in the number of playing voices. Others attach a listener to the mixer and collect clip names,
 * which tells one sound apart from the rest. The audio state is static, so the listener is
 * detached again before the assertion.
 */
namespace Vantorix.Tests;

public class BattleSoundTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    /// <summary>Plays a sound, and returns whether the player hears it.</summary>
    static bool IsHeard()
    {
        // Voices left over from earlier sounds are in this baseline, so only the effect started
        // next can raise the count.
        int before = Audio.PlayingVoiceCount;
        SoundManager.Instance.PlayEffect("boss-leap");
        return Audio.PlayingVoiceCount > before;
    }

    [Fact]
    public void Sound_effects_are_muted_while_a_revive_is_offered()
    {
        TestBattle.Begin();
        Assert.True(IsHeard());
        TestBattle.LoseShip();
        Assert.False(IsHeard());
        Screen.ReviveDialog.AcceptFree();
        Assert.True(IsHeard());
    }

    public static TheoryData<string, Action<BattleManager>> BattleEnds =>
        new()
        {
            { "Campaign", static battle => battle.RecordWinAndShowResult() },
            { "Campaign", static battle => battle.RecordLossAndShowResult() },
            { "WorldBossBattle", static battle => battle.FlyOffAfterTimeout() },
        };

    [Theory, MemberData(nameof(BattleEnds))]
    public void Sound_effects_are_muted_behind_the_result(string scene, Action<BattleManager> end)
    {
        BattleManager battle = TestBattle.Begin(scene: scene);
        end(battle);
        Run(6);
        Assert.False(IsHeard());
    }

    /// <summary>In a level, the boss already exists but waits for its wave, so it does not react to the ship.</summary>
    [Theory]
    [InlineData("BossCampaign", true)]
    [InlineData("Campaign", false)]
    public void Boss_laughs_at_a_destroyed_ship_only_while_it_is_being_fought(string scene, bool isFought)
    {
        TestBattle.Begin(8, scene);
        // Both scenes must contain a boss, or the missing laugh in "Campaign" would prove nothing
        // about a boss that waits.
        Assert.NotEmpty(BossController.AllBosses);
        TestBattle.LoseShip();
        HashSet<string> heard = [];
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        // The clip started before the listener was attached, so its name has to come out of this
        // one Mix call.
        Audio.Mix(new float[2]);
        Audio.Listener = null;
        Assert.Equal(isFought, heard.Contains("boss-laugh"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sound_of_an_ending_shield_plays_in_battle_but_not_behind_the_result(bool isWon)
    {
        TestBattle.Begin();
        BombAndShield.Instance.ActivateShield();
        if (isWon)
            BattleManager.Instance.FinishWonBattle();
        HashSet<string> heard = [];
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        // Mixing after each frame catches a sound that starts in the very frame in which the
        // shield ends, because the loop stops right after it.
        while (CurrentBattle.IsShieldOrBombActive)
        {
            World.RunFrame();
            Audio.Mix(new float[2]);
        }
        Audio.Listener = null;
        Assert.Equal(!isWon, heard.Contains("shield-off"));
    }

    [Fact]
    public void Boss_music_continues_when_the_ship_returns()
    {
        TestBattle.Begin(8, "BossCampaign");
        Assert.Equal(Sounds.WorldBossMusic, Audio.MusicName);
        TestBattle.LoseShip();
        Screen.ReviveDialog.AcceptFree();
        Run(1);
        Assert.Equal(Sounds.WorldBossMusic, Audio.MusicName);
    }
}
