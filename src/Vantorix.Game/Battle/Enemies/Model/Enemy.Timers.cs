using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>When it left the screen, by the battle's own time; -1 on it, and until it has come.</summary>
    public double visibleTime = -1;

    bool wasInside;

    /// <summary>Seconds since it left the screen.</summary>
    public float InvisibleTime() => visibleTime < 0 || hp <= 0 ? 0 : (float)(Time.Now - visibleTime);

    void WatchEdge()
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

    /// <summary>Takes away what died without being removed.</summary>
    IEnumerator ScanZeroHP()
    {
        do
            yield return Wait.Seconds(30);
        while (hp > 0);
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

    /// <summary>Delayed calls go on while the object is off.</summary>
    void HideFor(float delay)
    {
        isHiding = true;
        GameObject.SetActive(false);
        Invoke(Reappear, delay);
    }

    void Reappear() => GameObject.SetActive(true);
}
