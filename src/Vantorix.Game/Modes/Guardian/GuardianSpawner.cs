namespace Vantorix.Game;

public sealed class GuardianSpawner : SpawnEnemy
{
    int wave;

    internal static GameObject Make(int wave)
    {
        GameObject holder = new($"Guardian {wave}", active: false);
        holder.Add<GuardianSpawner>().wave = wave;
        return holder;
    }

    public override void StartSpawn()
    {
        data = GuardianWaves.Wave(GuardianManager.Level, wave);
        base.StartSpawn();
    }
}
