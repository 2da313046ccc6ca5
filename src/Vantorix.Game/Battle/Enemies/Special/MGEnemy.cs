namespace Vantorix.Game;

/// <summary>A mini-boss.</summary>
public partial class MGEnemy : Enemy
{
    /// <summary>Constant drift in units per second.</summary>
    public Vector2 autoMoveSpeed;

    /// <summary>The spawner that created it, and that pauses after its death.</summary>
    public MGSpawner? parentSpawner;

    protected override void Wake()
    {
        dontDestroy = enemyOld = true;
        base.Wake();
    }

    protected override void Update()
    {
        base.Update();
        if (autoMoveSpeed != Vector2.Zero)
            Transform.Position += autoMoveSpeed * Time.Delta;
    }

    public override void Des()
    {
        base.Des();
        if (parentSpawner.IsAlive())
            parentSpawner.ApplyDeathPenalty();
    }
}
