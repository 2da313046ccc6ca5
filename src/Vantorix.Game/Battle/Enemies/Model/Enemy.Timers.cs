using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>
    /// Game time at which the enemy left the screen; -1 while it is on the screen or has not entered it yet.
    /// </summary>
    public double visibleTime = -1;

    bool wasInside;

    /// <summary>Seconds since it left the screen.</summary>
    public float InvisibleTime() => visibleTime < 0 || hp <= 0 ? 0 : (float)(Time.Now - visibleTime);

    void TrackVisibility()
    {
        bool isInside = isInsideScreen;
        if (isInside)
            visibleTime = -1;
        else if (wasInside)
            visibleTime = Time.Now;
        wasInside = isInside;
    }

    IEnumerator HalfSecLoop()
    {
        while (true)
        {
            dmgTakenInHalfSec = 0;
            yield return Wait.Seconds(0.5f);
        }
    }

    /// <summary>Removes an enemy that died without being removed.</summary>
    IEnumerator ScanZeroHP()
    {
        do
        {
            yield return Wait.Seconds(30);
        } while (hp > 0);
        Log.Error("ZERO HP NO DESPAWN");
        PoolUtils.Despawn(Transform, resetParent: true);
    }

    IEnumerator AutoDestruct(float time)
    {
        yield return Wait.Seconds(time);
        if (hp <= 0)
            yield break;
        hp = 0;
        CheckDie();
    }

    /// <summary>Hides the enemy for some seconds. Delayed calls continue while the object is inactive.</summary>
    void HideFor(float delay)
    {
        isHiding = true;
        GameObject.SetActive(false);
        Invoke(Reappear, delay);
    }

    void Reappear() => GameObject.SetActive(true);
}
