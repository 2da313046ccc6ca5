namespace Vantorix.Game;

/// <summary>Enables a collider only for the first moment after its object is shown.</summary>
public class BriefCollider : Component
{
    public float EnabledSeconds = 0.2f;
    public Collider Collider = null!;

    protected override void OnEnable()
    {
        Collider.Enabled = true;
        CallLater(DisableCollider, EnabledSeconds);
    }

    protected override void OnDisable()
    {
        CancelCalls();
        DisableCollider();
    }

    void DisableCollider() => Collider.Enabled = false;
}
