namespace Vantorix.Game;

/// <summary>Sends a wave of the guardian mode. It is built only when it starts.</summary>
public sealed class GuardianSpawner : EnemySpawner
{
    int wave;

    internal static GameObject Create(int wave)
    {
        GameObject holder = new($"Guardian {wave}", active: false);
        holder.Add<GuardianSpawner>().wave = wave;
        return holder;
    }

    public override void StartSpawning()
    {
        Data = GuardianWaves.BuildWave(GuardianLevels.CurrentLevel, wave);
        base.StartSpawning();
    }
}
