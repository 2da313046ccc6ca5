using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>When it left the screen; -1 on it.</summary>
    public double visibleTime = -1;

    protected override void OnVisible() => visibleTime = -1;

    protected override void OnInvisible()
    {
        if (hp > 0)
            visibleTime = Time.UnscaledNow;
    }

    /// <summary>Seconds since it left the screen.</summary>
    public float InvisibleTime() => visibleTime < 0 || hp <= 0 ? 0 : (float)(Time.UnscaledNow - visibleTime);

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
