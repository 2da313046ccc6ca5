using System.Collections;

namespace Vantorix.Game;

// Which extra attacks an enemy has: dives, teleports, fly attacks, and a shot on death. An enemy that leaves its
// formation to attack returns to its place there, which is called its slot.
public partial class Enemy
{
    /// <summary>Distance from the centre to the sides of the field.</summary>
    const float FieldHalfWidth = 4;

    public bool HasDiveAttack;
    public bool HasTeleportAttack;
    public bool HasFlyAttack;
    public bool IsTeleporting;

    // Chances in percent, drawn when the enemy comes with its wave.
    public float DiveChance;
    public float TeleportChance;
    public float DeathShotChance;

    /// <summary>Chance in percent that a dive aims at the ship.</summary>
    public float AimedDiveChance;

    /// <summary>Number from 0 to 101 that is compared with <see cref="DeathShotChance"/>; -1 if not drawn.</summary>
    public float DeathShotRoll = -1;

    /// <summary>Whether the enemy fires when it dies. It glows until then.</summary>
    bool HasDeathShot => DeathShotRoll >= 0 && DeathShotRoll <= DeathShotChance;

    /// <summary>
    /// Marks the enemy's slot. It is attached to the enemy, and stays in the formation while the enemy attacks.
    /// </summary>
    public Transform? SlotMarker;

    /// <summary>Whether an attack is over, so that the enemy keeps to its slot again.</summary>
    public bool IsBackInFormation;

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
        if (!CurrentMission.IsRunning && DeathShotChance != 0)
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
        int wave = WaveNumber;
        if (battle.Mode.IsCampaign)
            SetCampaignChances();
        else if (battle.Mode.IsTwoPlayerMatch || battle.Mode.IsFourPlayerMatch)
            DiveChance = AimedDiveChance = DeathShotChance = wave;
        else if (battle.Mode.IsTournament)
            DeathShotChance = Math.Min(wave, 30);
        else if (battle.Mode.IsEndless)
            DiveChance = AimedDiveChance = DeathShotChance = Math.Min(0.2f * wave, 20);
        if (CurrentMission.IsRunning && CurrentMission.IsForDrone)
            SetDroneMissionChances();
    }

    void SetCampaignChances()
    {
        TeleportChance = DeathShotChance = CurrentBattle.Level switch
        {
            < 121 => 0,
            <= 128 => 3,
            <= 132 => 11,
            _ => 12,
        };
        if (CurrentBattle.CampaignDifficulty != CampaignDifficulty.Medium)
            DeathShotChance += 5;
        // On the highest difficulty, half of the enemies may dive.
        if (CurrentBattle.CampaignDifficulty == CampaignDifficulty.Crazy && GameRandom.Range(0, 2) == 0)
        {
            DiveChance = 14;
            AimedDiveChance = 20;
        }
    }

    void SetDroneMissionChances()
    {
        if (CurrentMission.DroneMissionStep != 0)
        {
            TeleportChance = CurrentMission.DroneMissionStep * (CurrentMission.DroneMissionNumber - 1) + 10;
            DiveChance = Math.Min(TeleportChance, 20);
        }
        AimedDiveChance = DiveChance;
    }

    Vector2 SlotPosition => SlotMarker.Exists() ? SlotMarker.Position : Transform.Position;

    /// <summary>Whether the slot has left the field, so that the enemy does not return to it.</summary>
    bool IsSlotOutside => SlotMarker.Exists() && MathF.Abs(SlotMarker.Position.X) > FieldHalfWidth;

    /// <summary>Keeps the enemy in its slot after an attack, as the formation moves on.</summary>
    void ReturnToSlot()
    {
        const float Tolerance = 0.02f;
        bool isMoving = MoveTween is { IsActive: true };
        if (!IsBackInFormation || isMoving || !SlotMarker.Exists() || SlotMarker.Parent == Transform)
            return;
        if (MathF.Abs(Transform.Position.X - SlotMarker.Position.X) > Tolerance)
            RegisterMove(Transform.TweenPosition(SlotMarker.Position, 0.2f).Ease(Ease.Linear));
    }

    /// <summary>Attaches the slot marker to the enemy again.</summary>
    void ReattachSlot()
    {
        if (!SlotMarker.Exists())
            return;
        SlotMarker.SetParent(Transform, keepWorld: false);
        SlotMarker.LocalPosition = Vector2.Zero;
    }

    /// <summary>
    /// Gives a reused enemy its marker back. It may still be in the last formation, or have been destroyed with it.
    /// </summary>
    void RestoreSlot()
    {
        if (SlotMarker == null || (SlotMarker.Exists() && SlotMarker.Parent == Transform))
            return;
        if (!SlotMarker.Exists())
            SlotMarker = new GameObject("Return", parent: Transform).Transform;
        ReattachSlot();
    }

    static IEnumerator WaitForMove(Tween move)
    {
        while (move.IsActive)
            yield return null;
    }
}
