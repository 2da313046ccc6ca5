namespace Vantorix.Game;

/// <summary>A pooled effect that follows its target, and goes when the target is gone.</summary>
public partial class MGEffectAttacher : Component
{
    public Transform? target;
    public bool copyRot;

    protected override void LateUpdate()
    {
        if (target is not { GameObject.Active: true })
        {
            target = null;
            Pools.Despawn(GameObject);
            return;
        }
        Transform.Position = target.Position;
        if (copyRot)
            Transform.Rotation = target.Rotation;
    }
}
