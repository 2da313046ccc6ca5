using System.Collections;

namespace Vantorix.Game;

// What happens to an enemy as time passes.
public partial class Enemy
{
    /// <summary>
    /// Game time at which the enemy left the screen; -1 while it is on the screen or has not entered it yet.
    /// </summary>
    public double LeftScreenAt = -1;

    bool wasOnScreen;

    /// <summary>Seconds since a live enemy left the screen; 0 while it is on the screen.</summary>
    public float GetSecondsOffScreen() => LeftScreenAt < 0 || Health <= 0 ? 0 : (float)(Time.Now - LeftScreenAt);

    void TrackVisibility()
    {
        bool isInside = IsInsideScreen;
        if (isInside)
            LeftScreenAt = -1;
        else if (wasOnScreen)
            LeftScreenAt = Time.Now;
        wasOnScreen = isInside;
    }

    /// <summary>Removes an enemy that died without being removed.</summary>
    IEnumerator DespawnIfForgotten()
    {
        do
        {
            yield return Wait.Seconds(30);
        } while (Health > 0);
        Log.Error($"{Name} has no health left, but was not removed.");
        BattlePool.Despawn(Transform);
    }

    IEnumerator DieAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (Health <= 0)
            yield break;
        Health = 0;
        DieIfOutOfHealth();
    }
}
