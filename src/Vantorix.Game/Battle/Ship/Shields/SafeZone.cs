using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A ring around the ship, in which it is invulnerable for some seconds. If the ship has an extra life, the ring
/// remains visible afterwards, because it also stands for that life.
/// </summary>
public sealed class SafeZone(PlayerShip ship)
{
    const float DefaultSeconds = 3;

    public GameObject? Ring;

    Routine? hideRoutine;

    /// <summary>Makes the ship invulnerable for some seconds, and shows the ring for as long.</summary>
    public void Activate(float seconds = DefaultSeconds)
    {
        ship.Protection.ExtendInvulnerability(seconds);
        if (Ring == null)
            Log.Error("The ship has no safe-zone ring");
        Ring?.SetActive(true);
        ship.StopRoutine(hideRoutine);
        hideRoutine = ship.StartRoutine(HideRingLater(seconds));
    }

    IEnumerator HideRingLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Ring?.SetActive(ActiveBoosters.HasExtraLife);
    }

    /// <summary>Gives the ship an extra life, and shows it.</summary>
    public void GrantExtraLife()
    {
        ActiveBoosters.HasExtraLife = true;
        ShowExtraLife();
    }

    public void ShowExtraLife() => Ring?.SetActive(true);

    internal void UseExtraLife()
    {
        Ring?.SetActive(false);
        ActiveBoosters.HasExtraLife = false;
    }
}
