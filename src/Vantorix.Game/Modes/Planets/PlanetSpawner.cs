namespace Vantorix.Game;

/// <summary>Spawns a wave of a planet and starts its countdown.</summary>
public sealed class PlanetSpawner : SpawnEnemy
{
    int wave;

    internal static GameObject Make(int wave)
    {
        GameObject holder = new($"Planet {wave}", active: false);
        holder.Add<PlanetSpawner>().wave = wave;
        return holder;
    }

    public override void StartSpawn()
    {
        data = PlanetWaves.Wave(Planet.Current, GameManager.levelScene, wave);
        base.StartSpawn();
        GameObject.Add<NWaveTerra>().waveTime = PlanetWaves.TimeLimitOf(Planet.Current, GameManager.levelScene, wave);
    }
}
