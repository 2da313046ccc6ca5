/*
 * Keeps only the number of a wave until it starts; StartSpawning then builds the wave's data
 * before it calls the base method.
 */
namespace Vantorix.Game;

/// <summary>Spawns a wave of a planet and starts its countdown.</summary>
public sealed class PlanetSpawner : EnemySpawner
{
    int wave;

    internal static GameObject Create(int wave)
    {
        GameObject holder = new($"Planet {wave}", active: false);
        holder.Add<PlanetSpawner>().wave = wave;
        return holder;
    }

    public override void StartSpawning()
    {
        Data = PlanetWaves.BuildWave(Planet.Current, CurrentBattle.Level, wave);
        base.StartSpawning();
        // Added to the spawner's own object, where the timer looks it up.
        GameObject.Add<PlanetWaveTimer>().SecondsLeft = PlanetWaves.GetTimeLimit(
            Planet.Current,
            CurrentBattle.Level,
            wave
        );
    }
}
