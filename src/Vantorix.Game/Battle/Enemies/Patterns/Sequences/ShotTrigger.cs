using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires once when an animation calls it, and can then remove the enemy that carries it.</summary>
public partial class ShotTrigger : Component
{
    public BaseShot Shot = null!;
    public List<GameObject> HiddenWhenFired = [];
    public Enemy? Carrier;
    public float CarrierRemovalDelay;
    public Collider? CarrierCollider;
    public float[] AnimationSpeedRange = [];
    public Animator? Animator;

    protected override void OnEnable()
    {
        if (CarrierCollider.IsAlive())
            CarrierCollider.Enabled = true;
        foreach (GameObject part in HiddenWhenFired)
            part.SetActive(true);
        if (Animator.IsAlive() && AnimationSpeedRange.Length == 2)
            Animator.Speed = AnimationSpeedRange.GetRandomFloatWithin();
    }

    public void Fire()
    {
        Shot.FireShot();
        foreach (GameObject part in HiddenWhenFired)
            part.SetActive(false);
        if (!Carrier.IsAlive())
            return;
        if (CarrierRemovalDelay > 0)
            StartRoutine(DespawnCarrierLater());
        else
            Carrier.Despawn();
    }

    IEnumerator DespawnCarrierLater()
    {
        if (CarrierCollider.IsAlive())
            CarrierCollider.Enabled = false;
        yield return Wait.Seconds(CarrierRemovalDelay);
        Carrier!.Despawn();
    }
}
