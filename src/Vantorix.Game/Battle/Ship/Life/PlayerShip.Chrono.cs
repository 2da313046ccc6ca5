using System.Collections;

namespace Vantorix.Game;

/// <summary>The Chronosphere expert item, which turns one death into a rewind.</summary>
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
        PlayDeathExplosion(true);
        HasChronosphere = false;
        RestartEvolveWait(false);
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
            0.8f,
            null
        );
    }
}
