using System.Collections;

namespace Vantorix.Game;

// The extra attacks of an enemy, and their chances.
public partial class Enemy
{
    public bool HasDiveAttack;
    public bool HasTeleportAttack;
    public bool HasFlyAttack;
    public bool IsTeleporting;
    public bool IsBackInFormation;

    /// <summary>Drawn on the highest campaign difficulty, where 0 gives the enemy a chance to dive.</summary>
    public int DiveRoll;

    // Chances in percent: that a dive aims at the ship, that the enemy fires when it dies, that it dives, and that it
    // teleports.
    public float AimedDiveChance;
    public float DeathShotChance;
    public float DiveChance;
    public float TeleportChance;

    /// <summary>Random roll for the shot on death; -1 if not rolled.</summary>
    public float DeathShotRoll = -1;

    /// <summary>Whether the enemy fires when it dies. It glows until then.</summary>
    bool HasDeathShot => DeathShotRoll >= 0 && DeathShotRoll <= DeathShotChance;

    /// <summary>Marks the enemy's place in the formation while it attacks.</summary>
    public Transform? SlotMarker;
    public int WaveIndex;

    Routine? diveRoutine;
    Routine? teleportRoutine;
    Routine? flyAttackRoutine;

    void ResetAttacks()
    {
        StopAttackRoutines();
        IsImmuneToBeam = false;
        DeathShotChance = DiveChance = TeleportChance = 0;
        DeathShotRoll = -1;
        HasDiveAttack = HasTeleportAttack = IsBackInFormation = HasFlyAttack = false;
        DeathShotMark?.SetActive(false);
    }

    void StopAttackRoutines()
    {
        StopRoutine(diveRoutine);
        StopRoutine(teleportRoutine);
        StopRoutine(flyAttackRoutine);
    }

    void RollAttacks()
    {
        SetAttackChances();
        if (!PlayerState.IsMission && DeathShotChance != 0)
        {
            DeathShotRoll = GameRandom.Range(0f, 101f);
            DeathShotMark?.SetActive(HasDeathShot);
        }
        if (DiveChance != 0 && Kind != Sniper)
            HasDiveAttack = GameRandom.Range(0f, 101f) <= DiveChance;
        if (TeleportChance != 0 && Kind != Sniper && !HasDiveAttack)
            HasTeleportAttack = GameRandom.Range(0f, 101f) <= TeleportChance;
    }

    void SetAttackChances()
    {
        if (Battle is not { } battle)
            return;
        if (battle.IsCampaign)
            SetCampaignChances();
        else if (battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch)
            DiveChance = AimedDiveChance = DeathShotChance = WaveIndex;
        else if (battle.IsTournament)
            DeathShotChance = Math.Min(WaveIndex, 30);
        else if (battle.IsEndless)
            DiveChance = AimedDiveChance = DeathShotChance = Math.Min(0.2f * WaveIndex, 20);
        if (!PlayerState.IsMission || !PlayerState.IsDroneMission)
            return;
        if (PlayerState.DroneMissionStep != 0)
        {
            TeleportChance = PlayerState.DroneMissionStep * (PlayerState.DroneMissionNumber - 1) + 10;
            DiveChance = Math.Min(TeleportChance, 20);
        }
        AimedDiveChance = DiveChance;
    }

    void SetCampaignChances()
    {
        TeleportChance = DeathShotChance = BattleManager.PlayedLevel switch
        {
            < 121 => 0,
            <= 128 => 3,
            <= 132 => 11,
            _ => 12,
        };
        if (BattleManager.CampaignDifficulty != CampaignDifficulty.Medium)
            DeathShotChance += 5;
        if (BattleManager.CampaignDifficulty != CampaignDifficulty.Crazy)
            return;
        DiveRoll = GameRandom.Range(0, 2);
        if (DiveRoll == 0)
        {
            DiveChance = 14;
            AimedDiveChance = 20;
        }
    }

    /// <summary>
    /// Moves the enemy to its place once an attack is over, as the formation may have moved on meanwhile.
    /// </summary>
    void ReturnToSlot()
    {
        const float Near = 0.02f;
        if (
            !IsBackInFormation
            || !SlotMarker.IsAlive()
            || SlotMarker.Parent == OwnTransform
            || MoveTween is { IsActive: true }
        )
            return;
        if (MathF.Abs(OwnTransform.Position.X - SlotMarker.Position.X) > Near)
            RegisterMove(OwnTransform.TweenPosition(SlotMarker.Position, 0.2f).Ease(Ease.Linear));
    }

    /// <summary>Reattaches the marker of its place to the enemy.</summary>
    void ReattachSlot()
    {
        if (!SlotMarker.IsAlive())
            return;
        SlotMarker.SetParent(OwnTransform, keepWorld: false);
        SlotMarker.LocalPosition = Vector2.Zero;
    }

    /// <summary>
    /// Restores the marker of its place. An enemy that was not removed properly may have left it in its formation, and
    /// lost it with that.
    /// </summary>
    void RestoreSlot()
    {
        if (SlotMarker == null || (SlotMarker.IsAlive() && SlotMarker.Parent == OwnTransform))
            return;
        if (!SlotMarker.IsAlive())
            SlotMarker = new GameObject("Return", parent: OwnTransform).Transform;
        ReattachSlot();
    }

    /// <summary>
    /// Distance from the centre beyond which an enemy's place is outside the field. A diving enemy does not return
    /// there, but is removed.
    /// </summary>
    const float FieldHalfWidth = 4;

    bool IsSlotOutside => SlotMarker.IsAlive() && MathF.Abs(SlotMarker.Position.X) > FieldHalfWidth;

    Vector2 SlotPosition => SlotMarker.IsAlive() ? SlotMarker.Position : OwnTransform.Position;

    static IEnumerator WaitForMove(Tween move)
    {
        while (move.IsActive)
            yield return null;
    }
}
