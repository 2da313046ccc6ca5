using System.Collections;

namespace Vantorix.Game;

/// <summary>Reviving the ship, and the safe-zone ring around it while it is briefly invulnerable.</summary>
public partial class Player
{
    public static float safeZoneDur = 3;

    public GameObject? safeZone;

    /// <summary>Whether the ring is shown because the ship has just been revived, and for how many seconds.</summary>
    public bool fade;
    public float fadeTime = 2;

    Routine? DeActiveSafe;

    /// <summary>Call it after the battle has resumed and the ship is active.</summary>
    public void Revive()
    {
        if (ItemManager.isSpecialDrone)
            ChangeMiniShip(ItemManager.levelDroneSpecial);
        isDead = false;
        ClearLastHit();
        temperature = TEMPERATURE_DEFAULT;
        playerCtrl.RemoveAllDebuffs();
        playerCtrl.SetDefault();
        fade = true;
        checkActive = false;
        ActivateSafeZone();
        fadeTime = safeZoneDur;
        Invoke(nameof(ReCheck), safeZoneDur);
        if (ship9LaserContainer != null)
            ship9LaserContainer.LocalPosition = Vector2.Zero;
        PlayerController.RefreshPowerDisplay();
        foreach (MGBossController boss in MGBossController.instances)
            boss.anim?.SetBool("isPlayerDead", false);
        StartRoutine(ShieldPulse());
        StartBigBoySquad();
        QueueEvolve(false);
        playerCtrl.isPlayingTransAnim = false;
        ShipTransformController.Instance?.PlayAnim(ShipTransformController.ANIM.INTRO);
        if (ItemInGamePlay.instance?.objShied is { Active: true } shield)
        {
            ItemManager.isInvi = false;
            shield.SetActive(false);
        }
        MGMinigame_ConvoyDefense.instance?.OnPlayerRevived();
        if (ship10Controller is { isSecondLife: true })
            ship10Controller.ReStartSkill();
    }

    public void ActivateSafeZone() => ActivateSafeZone(safeZoneDur);

    public void ActivateSafeZone(float time)
    {
        SetInvul(time);
        CancelInvoke(nameof(ReCheck));
        if (safeZone == null)
            Log.Error("The ship has no safe-zone ring");
        safeZone?.SetActive(true);
        StopRoutine(DeActiveSafe);
        DeActiveSafe = StartRoutine(WaitHideSafe(time));
    }

    public IEnumerator WaitHideSafe() => WaitHideSafe(safeZoneDur);

    public IEnumerator WaitHideSafe(float time)
    {
        yield return Wait.Seconds(time);
        safeZone?.SetActive(fade || ItemManager.life);
    }

    /// <summary>Hides the safe-zone ring, unless the ship has an extra life.</summary>
    public void ReCheck() => safeZone?.SetActive(ItemManager.life);

    void UpdateSafeZone()
    {
        if (!fade)
            return;
        fadeTime -= Time.Delta;
        fade = fadeTime > 0;
    }

    public void EndLife() => SetInvul(2);

    public void EndLife2()
    {
        if (endless)
            safeZone?.SetActive(false);
        SetHtc(true);
    }
}
