using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>
    /// Game time at which the enemy left the screen; -1 while it is on the screen or has not entered it yet.
    /// </summary>
    public double LeftScreenAt = -1;

    bool wasOnScreen;

    /// <summary>Seconds since it left the screen.</summary>
    public float SecondsOffScreen() => LeftScreenAt < 0 || Hp <= 0 ? 0 : (float)(Time.Now - LeftScreenAt);

    void TrackVisibility()
    {
        bool isInside = IsInsideScreen;
        if (isInside)
            LeftScreenAt = -1;
        else if (wasOnScreen)
            LeftScreenAt = Time.Now;
        wasOnScreen = isInside;
    }

    IEnumerator ResetDamageEachHalfSecond()
    {
        while (true)
        {
            DamageThisHalfSecond = 0;
            yield return Wait.Seconds(0.5f);
        }
    }

    /// <summary>Removes an enemy that died without being removed.</summary>
    IEnumerator DespawnIfForgotten()
    {
        do
        {
            yield return Wait.Seconds(30);
        } while (Hp > 0);
        Log.Error("ZERO HP NO DESPAWN");
        BattlePool.Despawn(Transform, resetParent: true);
    }

    IEnumerator DieAfter(float time)
    {
        yield return Wait.Seconds(time);
        if (Hp <= 0)
            yield break;
        Hp = 0;
        DieIfOutOfHp();
    }

    /// <summary>Hides the enemy for some seconds. Delayed calls continue while the object is inactive.</summary>
    void HideFor(float delay)
    {
        isHiding = true;
        GameObject.SetActive(false);
        CallLater(Reappear, delay);
    }

    void Reappear() => GameObject.SetActive(true);
}
