/*
 * Brings a dead ship back into the running battle: it first clears what the death left behind,
 * then starts the ship's routines and tells bosses and the game mode.
 */
namespace Vantorix.Game;

/// <summary>Reviving the ship.</summary>
public partial class PlayerShip
{
    /// <summary>Call it after the battle has resumed and the ship is active.</summary>
    public void Revive()
    {
        if (CurrentMission.IsForDrone)
            ShowDrone(CurrentMission.DroneMissionNumber);
        IsDead = false;
        // A fatal hit keeps its bullet and object, which would otherwise be taken for the cause of
        // a later death by heat or a blast.
        ClearLastHit();
        RemoveHarmfulEffects();
        Controller.ForgetPointerPress();
        IsShieldRecharging = false;
        SafeZone.ActivateAfterRevive();
        if (Ship9LaserHolder != null)
            Ship9LaserHolder.LocalPosition = Vector2.Zero;
        PowerDisplay.Refresh();
        foreach (BossController boss in BossController.AllBosses)
            boss.BodyAnimator?.SetBool("isPlayerDead", false);
        StartRoutine(SendShieldPulses());
        StartBigBoySquad();
        RestartEvolveWait();
        // While this is true, OnContactBegin ignores every contact, poison included.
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
}
