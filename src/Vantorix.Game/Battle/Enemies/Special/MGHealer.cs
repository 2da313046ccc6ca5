namespace Vantorix.Game;

/// <summary>A ship that repairs the weakest part of its boss with a beam. It can be shot down.</summary>
public sealed class MGHealer : MGEnemy
{
    public MGBossController? targetShip;

    /// <summary>The beam, which is turned and stretched from the ship to the part.</summary>
    public Transform healingToolContainer = null!;

    /// <summary>Fraction of the part's full health that is restored per second.</summary>
    public float healingRate = 0.01f;

    /// <summary>Seconds between two choices of a target.</summary>
    public float acquireTargetDelay = 2;
    public float curAcquireTargetDelay = -1;
    public bool isHealing;
    public MGBaseModule? targetModule;

    /// <summary>Returns the weakest living part of the boss's current phase.</summary>
    public MGBaseModule? AcquireTarget()
    {
        if (targetShip is not { isPlayingDieAnim: false } boss || !GameManager.isPlaying)
            return null;
        return boss.phaseObjects[boss.currentPhase]
            .Where(static part => part.IsAlive() && part is { isDead: false, GameObject.Active: true, hp: > 0 })
            .MinBy(static part => part.hp / part.maxHp);
    }

    /// <summary>
    /// Hides the beam, which would point to the previous target until a new one is chosen one frame later.
    /// </summary>
    protected override void OnSpawned()
    {
        base.OnSpawned();
        targetModule = null;
        curAcquireTargetDelay = -1;
        healingToolContainer.GameObject.SetActive(false);
    }

    protected override void Update()
    {
        base.Update();
        curAcquireTargetDelay -= Time.Delta;
        if (curAcquireTargetDelay <= 0)
        {
            curAcquireTargetDelay = acquireTargetDelay;
            targetModule = AcquireTarget();
        }
        isHealing = targetModule.IsAlive() && !targetModule.isDead && targetModule.CanBeRepaired;
        healingToolContainer.GameObject.SetActive(isHealing);
        if (!isHealing)
            return;
        targetModule!.health += targetModule.AcceptRepair(targetModule.maxHp * healingRate * Time.Delta);
        Vector2 beam = targetModule.Transform.Position - healingToolContainer.Position;
        healingToolContainer.Rotation = Angles.Of(beam);
        healingToolContainer.LocalScale = new Vector2(beam.Length(), 1);
    }
}
