namespace Vantorix.Game;

/// <summary>
/// How likely it is that a rock fires when it is removed, or that a large one is special, in percent.
/// </summary>
public readonly record struct RockChances(float DeathShot = 0, float Iron = 0, float Explosive = 0);

// Iron rocks, explosive rocks and death shots.
public partial class Rock
{
    static int WaveNumber => LevelManager.CurrentWaveNumber;

    protected virtual RockChances Chances => BattleMode.Current.GetRockChances(WaveNumber);

    /// <summary>May turn a large rock into an iron or an explosive one.</summary>
    protected virtual void RollSpecialKind()
    {
        RockChances chances = Chances;
        if (GameRandom.Range(0f, 100f) < chances.Iron)
        {
            BecomeIron();
            Speed = GameRandom.Range(1.5f * Speed, 2 * Speed);
        }
        else if (GameRandom.Range(0f, 100f) < chances.Explosive)
        {
            BecomeExplosive();
            DropChancePercent = 100;
            ShouldDropPickup = true;
            Health *= 3;
        }
    }
}
