namespace Vantorix.Game;

/// <summary>A ship that beams health into the weakest part of its boss. It can be shot.</summary>
public sealed class MGHealer : MGEnemy
{
    public MGBossController? targetShip;

    /// <summary>Points from the ship to the part, and is stretched between them.</summary>
    public Transform healingToolContainer = null!;

    /// <summary>Of the part's full health, each second.</summary>
    public float healingRate = 0.01f;

    /// <summary>Seconds between two choices.</summary>
    public float acquireTargetDelay = 2, curAcquireTargetDelay = -1;
    public bool isHealing;
    public MGBaseModule? targetModule;

    public MGBaseModule? AcquireTarget() => targetShip is { isPlayingDieAnim: false } boss && GameManager.isPlaying
        ? boss.phaseObjects[boss.currentPhase].Where(static part => part.IsAlive() && part is { isDead: false, GameObject.Active: true, hp: > 0 }).MinBy(static part => part.hp / part.maxHp)
        : null;

    /// <summary>Whom it mends is known only a picture later: until then no ray points to where the last one was.</summary>
    protected override void OnSpawned()
    {
        base.OnSpawned();
        (targetModule, curAcquireTargetDelay) = (null, -1);
        healingToolContainer.GameObject.SetActive(false);
    }

    protected override void Update()
    {
        base.Update();
        curAcquireTargetDelay -= Time.Delta;
        if (curAcquireTargetDelay <= 0)
            (curAcquireTargetDelay, targetModule) = (acquireTargetDelay, AcquireTarget());
        isHealing = targetModule.IsAlive() && !targetModule.isDead && targetModule.CanBeMended;
        healingToolContainer.GameObject.SetActive(isHealing);
        if (!isHealing)
            return;
        targetModule!.health += targetModule.TakeGift(targetModule.maxHp * healingRate * Time.Delta);
        Vector2 way = targetModule.Transform.Position - healingToolContainer.Position;
        healingToolContainer.Rotation = Angles.Of(way);
        healingToolContainer.LocalScale = new Vector2(way.Length(), 1);
    }
}
