using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The Chronosphere, an expert item that undoes one death: the ship explodes, its pieces fly back together, and the
/// player gets back a booster that was already used.
/// </summary>
public partial class PlayerShip
{
    const float DeathRewindSeconds = 1.35f;

    /// <summary>Whether the rewind is running. The ship cannot die meanwhile.</summary>
    public bool IsRewindingDeath;
    public ParticleSystem? ChronosphereEffect;
    public ParticleSystem? ChronosphereReleaseEffect;

    bool hasChronosphere;
    Routine? deathRewindRoutine;

    public bool HasChronosphere
    {
        get => hasChronosphere;
        set
        {
            hasChronosphere = value;
            PlayerController.SetEffectPlaying(ChronosphereEffect, value);
        }
    }

    /// <summary>Uses up the Chronosphere instead of the ship. Returns false if the ship has none.</summary>
    public bool TryRewindDeath()
    {
        if (!HasChronosphere)
            return false;
        IsRewindingDeath = true;
        BattleManager.Instance.MarkExpertItemSpent(ExpertItemId.Chronoshpere);
        BattleManager.FindExpertItemSlot(ExpertItemId.Chronoshpere)?.Deactivate();
        ChronosphereReleaseEffect?.Play();
        StopRoutine(deathRewindRoutine);
        deathRewindRoutine = StartRoutine(FinishDeathRewind());
        PlayDeathExplosion(rewind: true);
        HasChronosphere = false;
        RestartEvolveWait();
        Controller.IsTransforming = false;
        return true;
    }

    public IEnumerator FinishDeathRewind()
    {
        yield return Wait.Seconds(DeathRewindSeconds);
        ActivateSafeZone();
        GiveBoosterBack();
        IsRewindingDeath = false;
    }

    /// <summary>Gives back a random booster that the player has used in this battle.</summary>
    void GiveBoosterBack()
    {
        if (BattleManager.Instance.Hud is not { RestorableBoosters.Count: > 0 } hud)
            return;
        BoosterType booster = GameRandom.Pick(hud.RestorableBoosters);
        hud.RestorableBoosters.Remove(booster);
        if (booster == BoosterType.Shield)
            SessionRunner.HasUnusedShield = true;
        else if (booster == BoosterType.Bomb)
            SessionRunner.HasUnusedBomb = true;
        hud.RefreshBoosterButtons();
        BattleManager.Instance.ShowExpertItemIcon(
            Transform.Position + new Vector2(0, 1.5f),
            ExpertItemId.Chronoshpere,
            scale: 0.8f,
            icon: null
        );
    }
}
