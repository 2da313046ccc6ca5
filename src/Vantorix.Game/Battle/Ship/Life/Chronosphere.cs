using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// An expert item that undoes one death: the ship explodes, its pieces fly back together, and the player gets back a
/// booster that was already used.
/// </summary>
public sealed class Chronosphere(PlayerShip ship)
{
    const float RewindSeconds = 1.35f;

    public ParticleSystem? ReadyEffect;
    public ParticleSystem? ReleaseEffect;

    bool isReady;
    Routine? rewindRoutine;

    /// <summary>Whether the ship has the item, and has not used it up.</summary>
    public bool IsReady
    {
        get => isReady;
        set
        {
            isReady = value;
            BattleEffects.SetPlaying(ReadyEffect, value);
        }
    }

    /// <summary>Whether a death is being undone. The ship cannot die meanwhile.</summary>
    public bool IsRewinding { get; private set; }

    /// <summary>Uses up the item instead of the ship. Returns false if the ship has none.</summary>
    internal bool TryUndoDeath()
    {
        if (!IsReady)
            return false;
        IsRewinding = true;
        UseUp();
        ReleaseEffect?.Play();
        ship.StopRoutine(rewindRoutine);
        rewindRoutine = ship.StartRoutine(FinishRewind());
        // The ship explodes, and its pieces fly back together.
        ship.PlayDeathExplosion(rewind: true);
        // An evolve ends, as it does with any death.
        ship.Evolution.RestartCycle();
        ship.Controller.IsTransforming = false;
        return true;
    }

    void UseUp()
    {
        BattleManager.Instance.ExpertItems.MarkSpent(ExpertItemId.Chronoshpere);
        BattleManager.Instance.ExpertItems.FindSlot(ExpertItemId.Chronoshpere)?.Runner.Deactivate();
        IsReady = false;
    }

    IEnumerator FinishRewind()
    {
        yield return Wait.Seconds(RewindSeconds);
        ship.SafeZone.Activate();
        GiveBoosterBack();
        IsRewinding = false;
    }

    /// <summary>Gives back a random booster that the player has used in this battle.</summary>
    void GiveBoosterBack()
    {
        if (BattleManager.Instance.Hud is not { RestorableBoosters.Count: > 0 } hud)
            return;
        BoosterType booster = GameRandom.Pick(hud.RestorableBoosters);
        hud.RestorableBoosters.Remove(booster);
        if (booster == BoosterType.Shield)
            ActiveBoosters.HasShield = true;
        else if (booster == BoosterType.Bomb)
            ActiveBoosters.HasBomb = true;
        hud.RefreshBoosterButtons();
        BattleManager.Instance.ExpertItems.ShowIcon(
            ship.Transform.Position + new Vector2(0, 1.5f),
            ExpertItemId.Chronoshpere,
            scale: 0.8f,
            icon: null
        );
    }
}
