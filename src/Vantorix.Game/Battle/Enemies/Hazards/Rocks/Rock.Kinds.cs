namespace Vantorix.Game;

// Chances of iron rocks, explosive rocks and death shots, by game mode.
public partial class Rock
{
    static int WaveNumber => LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;

    public void SetDeathShotChance()
    {
        if (CurrentMission.IsRunning)
        {
            DeathShotChance = 30;
            return;
        }
        int wave = WaveNumber;
        DeathShotChance = CurrentBattle.ModeId switch
        {
            BattleModeId.Endless => Math.Min(wave * 0.1f, 20),
            BattleModeId.Match => wave,
            BattleModeId.Campaign when CurrentBattle.CampaignDifficulty == Difficulties.Hard => 5,
            BattleModeId.Campaign when CurrentBattle.CampaignDifficulty == Difficulties.Crazy => 10,
            BattleModeId.Tournament => Math.Min(wave * 0.5f, 20),
            _ => 0,
        };
    }

    /// <summary>May turn a large rock into an iron or an explosive one.</summary>
    public void RollSpecialKind()
    {
        if (CurrentMission.IsRunning)
            return;
        (float ironChance, float explosiveChance) = GetSpecialKindChances();
        if (GameRandom.Range(0f, 100f) < ironChance)
        {
            BecomeIron();
            Speed = GameRandom.Range(1.5f * Speed, 2 * Speed);
        }
        else if (GameRandom.Range(0f, 100f) < explosiveChance)
        {
            BecomeExplosive();
            DropChancePercent = 100;
            ShouldDropPickup = true;
            Health *= 3;
        }
    }

    /// <summary>Returns the chances in percent that a large rock is of iron or explosive.</summary>
    static (float Iron, float Explosive) GetSpecialKindChances()
    {
        int wave = WaveNumber;
        int level = CurrentBattle.Level;
        switch (CurrentBattle.ModeId)
        {
            case BattleModeId.Endless:
                return (Math.Min(wave * 0.1f, 10), wave >= 80 ? Math.Min(wave * 0.05f, 10) : 0);
            case BattleModeId.Match:
                return (Math.Min(wave, 15), Math.Min(wave, 15));
            case BattleModeId.Campaign:
                float chance = level * 0.05f + 5;
                return (level >= 40 ? Math.Min(chance, 15) : 0, level >= 80 ? Math.Min(chance, 20) : 0);
            default:
                return (0, 0);
        }
    }
}
