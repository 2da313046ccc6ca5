namespace Vantorix.Tests;

public sealed class MiniBossStagesTests : GameTest
{
    public MiniBossStagesTests() => SessionRunner.EnsureInstance();

    /// <summary>Replays and defeats pay only for the bosses that were destroyed.</summary>
    [Fact]
    public void Stage_pays_its_prize_only_once()
    {
        Assert.Equal((2000, 1), (MiniBossStages.GrantRewards(1, isWon: true, 1), MiniBossStages.ClearedStages));
        Assert.Equal((100, 1), (MiniBossStages.GrantRewards(1, isWon: true, 1), MiniBossStages.ClearedStages));
        Assert.Equal((100, 1), (MiniBossStages.GrantRewards(2, isWon: false, 1), MiniBossStages.ClearedStages));
        Assert.Equal((0, 2), (MiniBossStages.GrantRewards(2, isWon: true, 2), MiniBossStages.ClearedStages));
        Assert.Equal((2200, 2), (Wallet.Gold, Wallet.Crystals));
    }

    [Fact]
    public void Stage_requires_stars_and_the_previous_stage_and_costs_energy()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        int energy = PlayerEnergy.GetAmount();
        Assert.False(MiniBossStages.TryEnterStage(2));
        for (int level = 1; level <= 60; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, 3);
        Assert.False(MiniBossStages.TryEnterStage(2));
        Assert.Equal(energy, PlayerEnergy.GetAmount());
        Assert.True(MiniBossStages.TryEnterStage(1));
        Assert.Equal(energy - PlayerEnergy.CampaignCost, PlayerEnergy.GetAmount());
    }

    [Fact]
    public void Bosses_of_the_newest_stage_are_easier_after_a_defeat_until_the_stage_is_won()
    {
        ProtectedData.Set(SaveKeys.MiniBossStage, 1);
        (float Health, float Bullets) won = StartStage(1);
        (float Health, float Bullets) newest = StartStage(2);
        MiniBossStages.GrantRewards(2, isWon: false, 0);
        (float Health, float Bullets) again = StartStage(2);
        bool isEasier = again.Health < newest.Health && again.Bullets < newest.Bullets;
        Assert.True(isEasier && again is { Health: > 0, Bullets: > 0 }, $"{newest}, then {again}");
        Assert.Equal(won, StartStage(1));
        MiniBossStages.GrantRewards(2, isWon: true, 2);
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
            if (frame > 1 && GameObject.FindFirst<BossVariant>() is { } boss)
                return (boss.MaxHealth, boss.BulletSpeedFactor);
        }
        throw new InvalidOperationException("No boss has appeared.");
    }
}
