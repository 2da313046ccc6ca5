namespace Vantorix.Game;

// Chances of iron rocks, explosive rocks and last shots, by game mode.
public partial class Rock
{
    static int WaveNumber => LevelManager.InstanceExists ? LevelManager.Instance.WaveNumber : 0;

    public void SetLastShotChance()
    {
        if (GameSession.IsMission)
        {
            LastShotChance = 30;
            return;
        }
        int wave = WaveNumber;
        LastShotChance = GameSession.CurrentGameMode switch
        {
            GamePlayMode.Endless => Math.Min(wave * 0.1f, 20),
            GamePlayMode.PVP => wave,
            GamePlayMode.Campaign when BattleManager.CampaignDifficulty == CampaignDifficulty.Hard => 5,
            GamePlayMode.Campaign when BattleManager.CampaignDifficulty == CampaignDifficulty.Crazy => 10,
            GamePlayMode.Tournament => Math.Min(wave * 0.5f, 20),
            _ => LastShotChance,
        };
    }

    /// <summary>Turns the rock into an iron or an explosive one, by chance.</summary>
    public void TurnSpecialByChance()
    {
        if (GameSession.IsMission)
            return;
        SetKindChances();
        IronRoll = GameRandom.Range(0f, 100f);
        if (IronRoll < IronChance)
        {
            TurnIron();
            Speed = GameRandom.Range(1.5f * Speed, 2 * Speed);
            return;
        }
        ExplosiveRoll = GameRandom.Range(0f, 100f);
        if (ExplosiveRoll >= ExplosiveChance)
            return;
        TurnExplosive();
        DropChancePercent = 100;
        ShouldDropBonus = true;
        Hp *= 3;
    }

    void SetKindChances()
    {
        int wave = WaveNumber;
        int level = BattleManager.PlayedLevel;
        switch (GameSession.CurrentGameMode)
        {
            case GamePlayMode.Endless:
                IronChance = Math.Min(wave * 0.1f, 10);
                if (wave > 79)
                    ExplosiveChance = Math.Min(wave * 0.05f, 10);
                break;
            case GamePlayMode.PVP:
                IronChance = Math.Min(wave, 15);
                ExplosiveChance = Math.Min(wave, 15);
                break;
            case GamePlayMode.Campaign:
                if (level > 39)
                    IronChance = Math.Min(level * 0.05f + 5, 15);
                if (level > 79)
                    ExplosiveChance = Math.Min(level * 0.05f + 5, 20);
                break;
        }
    }

    /// <summary>Raises the creature's health with the wave in matches and endless battles.</summary>
    public void ScaleCreatureHp()
    {
        if (Battle is not { } battle || !(battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch || battle.IsEndless))
            return;
        WinnerHandicap.CalculateWaveStrength(
            WaveNumber,
            (int)MatchDifficulty.PowerRange(),
            out HpBonus,
            out EndlessLevel
        );
        if (battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch)
        {
            Hp = Math.Max((int)Hp, HpBonus);
            if (Hp >= 10 && Hp > 2 * HpBonus)
                Hp = 2 * HpBonus;
        }
        else
        {
            Hp += HpBonus;
        }
    }
}
