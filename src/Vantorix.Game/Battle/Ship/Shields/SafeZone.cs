using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A ring around the ship, in which it is invulnerable for some seconds. The ring also shows that the ship has an extra
/// life.
/// </summary>
public sealed class SafeZone(PlayerShip ship)
{
    const float DefaultSeconds = 3;

    public GameObject? Ring;

    /// <summary>Above 0 if the ring is shown because the ship has just been revived.</summary>
    float justRevivedSecondsLeft;
    Routine? hideRoutine;

    public void Activate(float seconds = DefaultSeconds)
    {
        ship.Protection.ExtendInvulnerability(seconds);
        ship.CancelCalls(nameof(HideRingUnlessExtraLife));
        if (Ring == null)
            Log.Error("The ship has no safe-zone ring");
        Ring?.SetActive(true);
        ship.StopRoutine(hideRoutine);
        hideRoutine = ship.StartRoutine(HideRingLater(seconds));
    }

    IEnumerator HideRingLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Ring?.SetActive(justRevivedSecondsLeft > 0 || ActiveBoosters.HasExtraLife);
    }

    /// <summary>Gives the ship an extra life, and shows it.</summary>
    public void GrantExtraLife()
    {
        ActiveBoosters.HasExtraLife = true;
        ShowExtraLife();
    }

    public void ShowExtraLife() => Ring?.SetActive(true);

    internal void HideRing() => Ring?.SetActive(false);

    internal void UseExtraLife()
    {
        HideRing();
        ActiveBoosters.HasExtraLife = false;
    }

    internal void ActivateAfterRevive()
    {
        Activate();
        justRevivedSecondsLeft = DefaultSeconds;
        ship.CallLater(HideRingUnlessExtraLife, DefaultSeconds);
    }

    void HideRingUnlessExtraLife() => Ring?.SetActive(ActiveBoosters.HasExtraLife);

    internal void CountDownRevive()
    {
        if (justRevivedSecondsLeft > 0)
            justRevivedSecondsLeft -= Time.Delta;
    }
}
