namespace Vantorix.Game;

/// <summary>A mini-boss whose object is hidden instead of destroyed when it dies, so that it can be reused.</summary>
public partial class ReusableMiniBoss : Enemy
{
    /// <summary>The spawner that is told of its death; null for none.</summary>
    public EscortSpawner? Spawner;

    protected override void Wake()
    {
        IsReusable = IsMiniBoss = true;
        base.Wake();
    }

    public override void Despawn()
    {
        base.Despawn();
        if (Spawner.Exists())
            Spawner.OnShipLost();
    }
}
