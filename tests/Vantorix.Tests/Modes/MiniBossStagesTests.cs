/*
 * Checks the mini-boss stages: what they pay, what they require, and how a defeat softens the next
 * attempt. Rewards are granted directly through MiniBossStages, without a fight. StartStage loads
 * the real battle scene only to read the health and bullet speed of the boss that appears.
 */
namespace Vantorix.Tests;

public sealed class MiniBossStagesTests : GameTest
{
    public MiniBossStagesTests() => SessionRunner.EnsureInstance();

    /// <summary>Replays and defeats pay only for the bosses that were destroyed.</summary>
    [Fact]
    public void Stage_pays_its_prize_only_once()
    {
        int firstWin = MiniBossStages.GrantRewards(1, isWon: true, defeatedBosses: 2);
        int replay = MiniBossStages.GrantRewards(1, isWon: true, defeatedBosses: 2);
        int defeat = MiniBossStages.GrantRewards(2, isWon: false, defeatedBosses: 1);
        // A replay with two fallen bosses pays twice what a defeat with one does, so the payment
        // grows with the number of bosses.
        Assert.Equal(
            (MiniBossStages.GetPrize(1).Amount, 2 * defeat, 1),
            (firstWin, replay, MiniBossStages.ClearedStages)
        );
        Assert.True(defeat > 0);
        MiniBossStages.GrantRewards(2, isWon: true, defeatedBosses: 2);
        // The prize of stage 1 is in gold and that of stage 2 in crystals, so the last win leaves
        // the gold unchanged.
        Assert.Equal(
            (firstWin + replay + defeat, MiniBossStages.GetPrize(2).Amount, 2),
            (Wallet.Gold, Wallet.Crystals, MiniBossStages.ClearedStages)
        );
    }

    [Fact]
    public void Stage_requires_stars_and_the_previous_stage_and_costs_energy()
    {
        int energy = PlayerEnergy.GetAmount();
        Assert.False(MiniBossStages.TryEnterStage(1));
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        for (int level = 1; level <= 60; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, 3);
        // Stage 2 stays shut despite the stars, because stage 1 has not been won. It opens at the
        // end of this test, after that win.
        Assert.False(MiniBossStages.TryEnterStage(2));
        Assert.Equal(energy, PlayerEnergy.GetAmount());
        Assert.True(MiniBossStages.TryEnterStage(1));
        Assert.Equal(energy - PlayerEnergy.CampaignCost, PlayerEnergy.GetAmount());
        MiniBossStages.GrantRewards(1, isWon: true, defeatedBosses: 2);
        Assert.True(MiniBossStages.TryEnterStage(2));
    }

    [Fact]
    public void Bosses_of_the_newest_stage_are_easier_after_a_defeat_until_the_stage_is_won()
    {
        // With stage 1 saved as cleared, stage 2 is the newest one and can become easier.
        ProtectedData.Set(SaveKeys.MiniBossStage, 1);
        (float Health, float Bullets) won = StartStage(1);
        (float Health, float Bullets) newest = StartStage(2);
        MiniBossStages.GrantRewards(2, isWon: false, 0);
        (float Health, float Bullets) again = StartStage(2);
        bool isEasier = again.Health < newest.Health && again.Bullets < newest.Bullets;
        Assert.True(isEasier && again is { Health: > 0, Bullets: > 0 }, $"{newest}, then {again}");
        Assert.Equal(won, StartStage(1));
        MiniBossStages.GrantRewards(2, isWon: true, 2);
        // The win takes the help away again, and the boss returns with exactly its first values.
        Assert.Equal(newest, StartStage(2));
        Assert.Null(MiniBossStages.FindEasierSettings(3));
    }

    static (float Health, float Bullets) StartStage(int stage)
    {
        CurrentBattle.MiniBossStage = stage;
        Scenes.Load(BattleMode.MiniBosses.Scene);
        for (int frame = 0; frame < 900; frame++)
        {
            World.RunFrame();
            // The first two frames are not searched, because a boss from the battle of an earlier
            // call could still be found there.
            if (frame > 1 && GameObject.FindFirst<BossVariant>() is { } boss)
                return (boss.MaxHealth, boss.BulletSpeedFactor);
        }
        throw new InvalidOperationException("No boss has appeared.");
    }
}
