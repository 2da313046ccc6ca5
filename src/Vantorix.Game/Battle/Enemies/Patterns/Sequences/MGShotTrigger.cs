/*
 * Fires a shot, hides the listed parts and, if an enemy is assigned and alive, removes it at once
 * or after a delay. OnEnable undoes the hiding and switches the collider back on, so the same
 * object can be enabled and fired again.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires once when an animation calls it, and can then remove the enemy that carries it.</summary>
public partial class MGShotTrigger : Component
{
    public SkarvelBaseShot shot = null!;
    public List<GameObject> disableOnFire = [];
    public Enemy? desOnFire;
    public float desDelay;
    public Collider? desCol;
    public float[] randomSpeed = [];
    public Animator? anim;

    protected override void OnEnable()
    {
        if (desCol.IsAlive())
            desCol.Enabled = true;
        foreach (GameObject part in disableOnFire)
            part.SetActive(true);
        if (anim.IsAlive() && randomSpeed.Length == 2)
            anim.Speed = randomSpeed.GetRandomWithin();
    }

    public void Fire()
    {
        shot.Shot();
        foreach (GameObject part in disableOnFire)
            part.SetActive(false);
        if (!desOnFire.IsAlive())
            return;
        if (desDelay > 0)
            StartRoutine(EndCarrier());
        else
            desOnFire.Des();
    }

    IEnumerator EndCarrier()
    {
        // The collider goes off before the wait, so the enemy stays in the scene for desDelay
        // seconds without it.
        if (desCol.IsAlive())
            desCol.Enabled = false;
        yield return Wait.Seconds(desDelay);
        desOnFire!.Des();
    }
}
