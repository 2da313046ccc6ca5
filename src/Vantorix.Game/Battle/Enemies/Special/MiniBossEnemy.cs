namespace Vantorix.Game;

/// <summary>A mini-boss that is not destroyed when it dies, so that it can be reused.</summary>
public partial class MiniBossEnemy : Enemy
{
    /// <summary>Constant drift in units per second.</summary>
    public Vector2 DriftVelocity;

    /// <summary>The spawner that created it, and that pauses after its death.</summary>
    public EscortSpawner? Spawner;

    protected override void Wake()
    {
        ShouldKeepMiniBoss = IsMiniBoss = true;
        base.Wake();
    }

    protected override void Update()
    {
        base.Update();
        if (DriftVelocity != Vector2.Zero)
            Transform.Position += DriftVelocity * Time.Delta;
    }

    public override void Despawn()
    {
        base.Despawn();
        if (Spawner.IsAlive())
            Spawner.PauseAfterFirstLoss();
    }
}
