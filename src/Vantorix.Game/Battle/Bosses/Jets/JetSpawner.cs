using System.Collections;

namespace Vantorix.Game;

/// <summary>Launches jets from a boss, and replaces those that are shot down.</summary>
public class JetSpawner : Component
{
    public float StartDelay = 1.5f;

    /// <summary>Health of each jet, unless <see cref="BossHealthShare"/> is set.</summary>
    public float JetHealth = 50;

    /// <summary>Health of each jet, as a fraction of the boss's; 0 to use <see cref="JetHealth"/>.</summary>
    public float BossHealthShare;

    // How the jets turn. JetPlane explains both values.
    public float NormalTurnRate = 1;
    public float SnapTurnSpeed = 60;

    /// <summary>Angle between the direction of this object and that of a new jet, in degrees.</summary>
    public float LaunchRotation = 180;
    public string JetTemplate = "Bosses/Common/JetPlane";
    public float[] SpawnIntervalRange = [3, 5];
    public int MaxJets = 4;
    public readonly List<JetPlane> Jets = [];

    protected override void OnEnable() => StartRoutine(SpawnRepeatedly());

    IEnumerator SpawnRepeatedly()
    {
        yield return Wait.Seconds(StartDelay);
        while (true)
        {
            if (Jets.Count < MaxJets && TheShip.Player is { IsDead: false })
                SpawnJet();
            yield return Wait.Seconds(SpawnIntervalRange.GetRandomFloatWithin());
        }
    }

    void SpawnJet()
    {
        JetPlane jet = Pools.Spawn<JetPlane>(JetTemplate, Transform.Position, Transform.Rotation + LaunchRotation);
        float health =
            BossHealthShare > 0 && GetInParent<BossController>() is { } boss
                ? boss.CalculateHelperHealth(BossHealthShare)
                : JetHealth;
        jet.Enemy.SetFullHealth(health);
        jet.Spawner = this;
        jet.NormalTurnRate = NormalTurnRate;
        jet.SnapTurnSpeed = SnapTurnSpeed;
        Jets.Add(jet);
        jet.BeginFlight(JetTarget.Choose()!, isReturning: false);
    }

    /// <summary>The jets crash when their carrier is gone.</summary>
    protected override void OnDisable()
    {
        foreach (JetPlane jet in Jets.ToArray())
        {
            if (jet.Exists() && jet.GameObject.IsActive)
                jet.Enemy.Kill();
        }
        Jets.Clear();
    }
}
