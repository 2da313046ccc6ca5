using System.Collections;

namespace Vantorix.Game;

/// <summary>Launches jets from a boss, and replaces those that are shot down.</summary>
public class MGJetSpawner : Component
{
    public float startDelay = 1.5f;

    /// <summary>
    /// Health of a jet. If <see cref="bossShare"/> is above 0, it is that fraction of the boss's health instead.
    /// </summary>
    public float maxHp = 50;
    public float bossShare;
    public float normalTurnRate = 1;
    public float snapTurnRate = 60;
    public float rotOffset = 180;
    public string jetTemplate = "Bosses/Common/JetPlane";
    public float[] spawnInterval = [3, 5];
    public int maxPlanes = 4;
    public readonly List<MGJetPlane> planes = [];

    protected override void OnEnable() => StartRoutine(SpawnLoop());

    IEnumerator SpawnLoop()
    {
        yield return Wait.Seconds(startDelay);
        while (true)
        {
            Spawn();
            yield return Wait.Seconds(spawnInterval.GetRandomWithin());
        }
    }

    public void Spawn()
    {
        if (planes.Count < maxPlanes && TheShip.Player is { isDead: false })
            ActualSpawn();
    }

    public void ActualSpawn()
    {
        MGJetPlane jet = Pools.Spawn<MGJetPlane>(jetTemplate, Transform.Position, Transform.Rotation + rotOffset);
        float health =
            bossShare > 0 && GetInParent<MGBossController>() is { } boss ? boss.HelperHealth(bossShare) : maxHp;
        jet.enemy.SetHp(health);
        jet.spawner = this;
        jet.normalTurnRate = normalTurnRate;
        jet.snapTurnRate = snapTurnRate;
        planes.Add(jet);
        jet.Spawn(MGJetTarget.Choose()!, fromOutside: false);
    }

    /// <summary>The jets crash when their carrier is gone.</summary>
    protected override void OnDisable()
    {
        foreach (MGJetPlane jet in planes.ToArray())
        {
            if (jet.IsAlive() && jet.GameObject.Active)
                jet.enemy.Kill();
        }
        planes.Clear();
    }
}
