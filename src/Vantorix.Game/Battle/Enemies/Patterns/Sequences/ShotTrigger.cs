namespace Vantorix.Game;

/// <summary>Fires once when an animation calls it, and then removes the enemy that carries it.</summary>
public partial class ShotTrigger : Component
{
    public BaseShot Shot = null!;
    public List<GameObject> HiddenWhenFired = [];

    /// <summary>The enemy that is removed after the shot; null for none.</summary>
    public Enemy? Carrier;

    /// <summary>Minimum and maximum speed of the animation, so that several triggers do not fire at once.</summary>
    public float[] AnimationSpeedRange = [];
    public Animator? Animator;

    protected override void OnEnable()
    {
        foreach (GameObject part in HiddenWhenFired)
            part.SetActive(true);
        if (Animator.Exists() && AnimationSpeedRange.Length == 2)
            Animator.Speed = AnimationSpeedRange.GetRandomFloatWithin();
    }

    public void Fire()
    {
        Shot.FireShot();
        foreach (GameObject part in HiddenWhenFired)
            part.SetActive(false);
        if (Carrier.Exists())
            Carrier.Despawn();
    }
}
