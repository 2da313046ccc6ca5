namespace Vantorix.Game;

/// <summary>
/// The attacks for which a wave enemy leaves its place in the formation, which is called its slot. Afterwards, it
/// returns there. As the formation may have moved on, a marker keeps the slot. It is a child of the enemy until the
/// first attack, and then a child of the formation.
/// </summary>
public sealed class FormationAttacks : Component
{
    /// <summary>Distance from the centre to the sides of the field.</summary>
    const float FieldHalfWidth = 4;

    public readonly DiveAttack Dive;
    public readonly TeleportAttack Teleport;
    public readonly FlyAttack Fly;

    public Transform? SlotMarker;

    /// <summary>The gun that fires during a fly attack.</summary>
    public PatternGun FlyingGun = null!;

    /// <summary>Whether an attack is over, so that the enemy keeps to its slot again.</summary>
    internal bool IsBackInFormation;

    /// <summary>The current move. Whatever slows or freezes the enemy applies to it.</summary>
    Tween? currentMove;

    public FormationAttacks()
    {
        Dive = new DiveAttack(this);
        Teleport = new TeleportAttack(this);
        Fly = new FlyAttack(this);
    }

    internal Enemy Enemy { get; private set; } = null!;

    /// <summary>Whether the enemy attacks as soon as it has arrived in its formation.</summary>
    internal bool IsAnyPlanned => Dive.IsPlanned || Teleport.IsPlanned || Fly.IsPlanned;

    internal Vector2 SlotPosition => SlotMarker.Exists() ? SlotMarker.Position : Transform.Position;

    /// <summary>Whether the slot has left the field, so that the enemy does not return to it.</summary>
    internal bool IsSlotOutside => SlotMarker.Exists() && MathF.Abs(SlotMarker.Position.X) > FieldHalfWidth;

    /// <summary>
    /// Whether the formation was destroyed during a fly attack, so that there is no slot to return to.
    /// </summary>
    internal bool HasLostSlot => Fly.IsPlanned && SlotMarker != null && !SlotMarker.Exists();

    protected override void Wake() => Enemy = Get<Enemy>()!;

    protected override void OnSpawned() => RestoreSlotMarker();

    /// <summary>Decides at random which attacks the enemy makes in this life.</summary>
    internal void Plan(AttackChances chances)
    {
        StopAll();
        IsBackInFormation = false;
        Fly.IsPlanned = false;
        bool canAttack = Enemy.Kind != Enemy.Sniper;
        Dive.IsPlanned = canAttack && AttackChances.Roll(chances.Dive);
        Dive.AimedChance = chances.AimedDive;
        Dive.Interval = GameRandom.Range(3f, 6f);
        Teleport.IsPlanned = canAttack && !Dive.IsPlanned && AttackChances.Roll(chances.Teleport);
    }

    /// <summary>Starts the planned attack. Returns false if there is none.</summary>
    internal bool TryStart()
    {
        FormationAttack attack;
        if (Dive.IsPlanned)
            attack = Dive;
        else if (Teleport.IsPlanned && !Enemy.Shield.HasCycle)
            attack = Teleport;
        else if (Fly.IsPlanned)
            attack = Fly;
        else
            return false;
        LeaveSlotMarkerInFormation();
        attack.Begin();
        return true;
    }

    /// <summary>Ends all attacks, because the enemy is removed.</summary>
    internal void Cancel()
    {
        StopAll();
        if (!IsAnyPlanned)
            return;
        TakeSlotMarkerBack();
        if (Fly.IsPlanned)
            FlyingGun.GameObject.SetActive(false);
        Fly.IsPlanned = false;
    }

    void StopAll()
    {
        Dive.Stop();
        Teleport.Stop();
        Fly.Stop();
    }

    void LeaveSlotMarkerInFormation()
    {
        if (SlotMarker.Exists())
            SlotMarker.SetParent(Transform.Parent);
    }

    void TakeSlotMarkerBack()
    {
        if (!SlotMarker.Exists())
            return;
        SlotMarker.SetParent(Transform, keepWorld: false);
        SlotMarker.LocalPosition = Vector2.Zero;
    }

    /// <summary>
    /// Gives a reused enemy its marker back. It may still be in the last formation, or have been destroyed with it.
    /// </summary>
    void RestoreSlotMarker()
    {
        if (SlotMarker == null || (SlotMarker.Exists() && SlotMarker.Parent == Transform))
            return;
        // The new marker has the same name as that of the template.
        if (!SlotMarker.Exists())
            SlotMarker = new GameObject("Return", parent: Transform).Transform;
        TakeSlotMarkerBack();
    }

    /// <summary>Keeps the enemy in its slot after an attack, as the formation moves on.</summary>
    internal void FollowSlot()
    {
        const float Tolerance = 0.02f;
        bool isMoving = currentMove is { IsActive: true };
        if (!IsBackInFormation || isMoving || !SlotMarker.Exists() || SlotMarker.Parent == Transform)
            return;
        if (MathF.Abs(Transform.Position.X - SlotMarker.Position.X) > Tolerance)
            TrackMove(Transform.TweenPosition(SlotMarker.Position, 0.2f).Ease(Ease.Linear));
    }

    /// <summary>Registers a move, so that it slows down and freezes with the enemy.</summary>
    internal Tween TrackMove(Tween move)
    {
        currentMove = move;
        move.SpeedFactor = Enemy.Status.MoveSpeedFactor;
        if (Enemy.Status.IsFrozen || Enemy.Flight is { IsStunned: true })
            move.Pause();
        return move;
    }

    internal void SetMoveSpeedFactor(float factor)
    {
        if (currentMove is { IsActive: true })
            currentMove.SpeedFactor = factor;
    }
}
