namespace Vantorix.Game;

/// <summary>A ship that repairs the weakest part of its boss with a beam. It can be shot down.</summary>
public sealed class BossRepairer : ReusableMiniBoss
{
    public BossController? Boss;

    /// <summary>The beam, which is turned and stretched from the ship to the part.</summary>
    public Transform RepairBeam = null!;

    /// <summary>Fraction of the part's full health that is restored per second.</summary>
    public float RepairedFractionPerSecond = 0.01f;

    /// <summary>Seconds between two choices of a target.</summary>
    public float SecondsBetweenTargets = 2;
    public float SecondsToNextTarget = -1;
    public bool IsRepairing;
    public BossPart? TargetPart;

    /// <summary>Returns the weakest living part of the boss's current phase.</summary>
    public BossPart? FindWeakestPart()
    {
        if (Boss is not { IsPlayingDeathAnimation: false } boss || !BattleManager.IsPlaying)
            return null;
        return boss
            .CurrentPhase.Parts.Where(static part =>
                part.Exists() && part is { IsDead: false, GameObject.IsActive: true, Health: > 0 }
            )
            .MinBy(static part => part.Health / part.MaxHealth);
    }

    protected override void OnSpawned()
    {
        base.OnSpawned();
        TargetPart = null;
        SecondsToNextTarget = -1;
        // Until the first update, it would still point at the target of the last life.
        RepairBeam.GameObject.SetActive(false);
    }

    protected override void Update()
    {
        base.Update();
        SecondsToNextTarget -= Time.Delta;
        if (SecondsToNextTarget <= 0)
        {
            SecondsToNextTarget = SecondsBetweenTargets;
            TargetPart = FindWeakestPart();
        }
        IsRepairing = TargetPart.Exists() && !TargetPart.IsDead && TargetPart.CanBeRepaired;
        RepairBeam.GameObject.SetActive(IsRepairing);
        if (!IsRepairing)
            return;
        TargetPart!.Repair(TargetPart.MaxHealth * RepairedFractionPerSecond * Time.Delta);
        Vector2 beam = TargetPart.Transform.Position - RepairBeam.Position;
        RepairBeam.Rotation = Angles.FromDirection(beam);
        RepairBeam.LocalScale = new Vector2(beam.Length(), 1);
    }
}
