namespace Vantorix.Game;

/// <summary>Sends a wave of a planet: formations of the campaign, flown by those who live there.</summary>
public sealed class PlanetSpawner : SpawnEnemy
{
    const int KindsOfPlanet = 4, WithTrail = 7, FirstWithTrails = 4;
    const float ShortestTime = 30, TimeOfWave = 2;

    int wave;

    internal static GameObject Make(int wave)
    {
        GameObject holder = new($"Planet {wave}", active: false);
        holder.Add<PlanetSpawner>().wave = wave;
        return holder;
    }

    public override void StartSpawn()
    {
        Planet planet = Planet.Current;
        // Health comes from the planet; the clock makes up for gentler waves.
        int level = planet.Level / 3 + GameManager.levelScene;
        while (LevelLibrary.Plan(level, wave).Formations.Length == 0)
            level++;
        data = LevelLibrary.Wave(level, wave);
        for (int i = 0; i < data.Enemies.Count; i++)
        {
            EnemyObject enemy = data.Enemies[i];
            enemy.typeEnemy = planet.FirstKind + (wave + i) % KindsOfPlanet;
            enemy.elemTrailType = enemy.elemDBombType = wave >= FirstWithTrails && i % WithTrail == 0 ? (int)planet.Element : 0;
        }
        base.StartSpawn();
        GameObject.Add<NWaveTerra>().waveTime = ShortestTime + TimeOfWave * wave;
    }
}
