using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Reviving the ship, and the safe zone: a ring around the ship, in which it is invulnerable for some seconds. The ring
/// also shows that the ship has an extra life.
/// </summary>
public partial class PlayerShip
{
    public static float SafeZoneSeconds = 3;

    const float BriefProtectionSeconds = 2;

    public GameObject? SafeZoneRing;

    /// <summary>Whether the ring is shown because the ship has just been revived.</summary>
    public bool IsJustRevived;
    public float JustRevivedSecondsLeft = 2;

    Routine? safeZoneRoutine;

    /// <summary>Call it after the battle has resumed and the ship is active.</summary>
    public void Revive()
    {
        if (CurrentMission.IsForDrone)
            ShowDrone(CurrentMission.DroneMissionNumber);
        IsDead = false;
        ClearLastHit();
        RemoveHarmfulEffects();
        Controller.ForgetPointerPress();
        IsJustRevived = true;
        IsShieldRecharging = false;
        ActivateSafeZone();
        JustRevivedSecondsLeft = SafeZoneSeconds;
        CallLater(nameof(HideRingUnlessExtraLife), SafeZoneSeconds);
        if (Ship9LaserHolder != null)
            Ship9LaserHolder.LocalPosition = Vector2.Zero;
        PowerDisplay.Refresh();
        foreach (BossController boss in BossController.AllBosses)
            boss.BodyAnimator?.SetBool("isPlayerDead", false);
        StartRoutine(SendShieldPulses());
        StartBigBoySquad();
        RestartEvolveWait();
        Controller.IsTransforming = false;
        UniverseXShipLook.Instance?.PlayAnimation(UniverseXShipLook.Animation.Intro);
        if (BombAndShield.ExistingInstance?.Shield is { IsActive: true } shield)
        {
            CurrentBattle.IsShieldOrBombActive = false;
            shield.SetActive(false);
        }
        ConvoyDefenseGame.Instance?.OnPlayerRevived();
        if (Ship10Guard is { IsSecondLife: true })
            Ship10Guard.ShowRingAndStartCycle();
    }

    public void ActivateSafeZone() => ActivateSafeZone(SafeZoneSeconds);

    public void ActivateSafeZone(float seconds)
    {
        ExtendInvulnerability(seconds);
        CancelCalls(nameof(HideRingUnlessExtraLife));
        if (SafeZoneRing == null)
            Log.Error("The ship has no safe-zone ring");
        SafeZoneRing?.SetActive(true);
        StopRoutine(safeZoneRoutine);
        safeZoneRoutine = StartRoutine(HideSafeZoneAfterDelay(seconds));
    }

    public IEnumerator HideSafeZoneAfterDelay() => HideSafeZoneAfterDelay(SafeZoneSeconds);

    public IEnumerator HideSafeZoneAfterDelay(float delay)
    {
        yield return Wait.Seconds(delay);
        SafeZoneRing?.SetActive(IsJustRevived || ActiveBoosters.HasExtraLife);
    }

    public void HideRingUnlessExtraLife() => SafeZoneRing?.SetActive(ActiveBoosters.HasExtraLife);

    void CountDownJustRevived()
    {
        if (!IsJustRevived)
            return;
        JustRevivedSecondsLeft -= Time.Delta;
        IsJustRevived = JustRevivedSecondsLeft > 0;
    }

    /// <summary>Makes the ship invulnerable for a moment, without showing the ring.</summary>
    public void ProtectBriefly() => ExtendInvulnerability(BriefProtectionSeconds);

    /// <summary>Makes the ship hittable again. The ring disappears only in endless battles.</summary>
    public void HideRingAndBecomeHittable()
    {
        if (IsEndlessBattle)
            SafeZoneRing?.SetActive(false);
        SetHittable(true);
    }
}
