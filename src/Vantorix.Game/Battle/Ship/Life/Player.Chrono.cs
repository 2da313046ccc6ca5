/*
 * Undoes a death in two stages. ReleaseChrono spends the item and plays the explosion in rewind,
 * and its true result tells Die to stop there. A routine then waits 1.35 seconds before it
 * activates the safe zone, gives a booster back and clears isReleasingChrono, which makes Die
 * return early until then.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The Chronosphere expert item, which turns one death into a rewind.</summary>
public partial class Player
{
    const float ChronoReleaseSeconds = 1.35f;

    /// <summary>Whether the rewind is running. The ship cannot die meanwhile.</summary>
    public bool isReleasingChrono;
    public ParticleSystem? psChronosphere;
    public ParticleSystem? psChronosphereRelease;

    bool _isChronoProtected;
    Routine? corPostChrono;

    public bool isChronoProtected
    {
        get => _isChronoProtected;
        // The effect follows the flag only through this setter, so assign the property and not the
        // field.
        set
        {
            _isChronoProtected = value;
            PlayerController.Play(psChronosphere, value);
        }
    }

    public bool ReleaseChrono()
    {
        if (!isChronoProtected)
            return false;
        isReleasingChrono = true;
        GameManager.Instance.EI_MarkOnceTriggered(ExpertItemId.Chronoshpere);
        GameManager.GetExpertItemSlot(ExpertItemId.Chronoshpere)?.DeactivateSlot();
        psChronosphereRelease?.Play();
        // A routine left over from an earlier rewind would clear isReleasingChrono before this
        // rewind is over.
        StopRoutine(corPostChrono);
        corPostChrono = StartRoutine(PostReleaseChrono());
        PlayDeadExplosion(true);
        isChronoProtected = false;
        QueueEvolve(false);
        playerCtrl.isPlayingTransAnim = false;
        return true;
    }

    public IEnumerator PostReleaseChrono()
    {
        yield return Wait.Seconds(ChronoReleaseSeconds);
        ActivateSafeZone();
        GiveBoosterBack();
        isReleasingChrono = false;
    }

    void GiveBoosterBack()
    {
        if (GameManager.Instance.hud is not { resettableBoosters.Count: > 0 } hud)
            return;
        BoosterType booster = Rng.Pick(hud.resettableBoosters);
        // Taking the entry out keeps a later rewind from returning it again. Types other than
        // Shield and Bomb set neither flag.
        hud.resettableBoosters.Remove(booster);
        if (booster == BoosterType.Shield)
            ItemManager.activeInvi = true;
        else if (booster == BoosterType.Bomb)
            ItemManager.activeBoom = true;
        hud.UpdateBoosters();
        GameManager.Instance.PlayEIPopUpEffect(
            Transform.Position + new Vector2(0, 1.5f),
            ExpertItemId.Chronoshpere,
            0.8f,
            null
        );
    }
}
