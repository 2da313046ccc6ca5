using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Runs the attacks of opponents on this player. A ship with a match skill attacks when its pilot collects it, and then
/// at regular intervals. Wings and drones can attack as well. The attacks themselves are not sent over the network:
/// each client sees which ships the others fly, and runs the attacks on its own player.
/// </summary>
public sealed class MatchAttacks : Component
{
    /// <summary>Players with less combat power are not attacked.</summary>
    public const int MinTargetCombatPower = 200_001;

    const int MaxQueuedAttacks = 2;
    const float DroneInterval = 25;
    const float FirstAttackDelay = 20;

    /// <summary>Shortens the interval for pilots who attack more often.</summary>
    const float QuickIntervalFactor = 0.7f;
    const float Never = float.MaxValue;
    const float PartnerHelpSeconds = 5;

    /// <summary>By the number of power-ups that were dropped before.</summary>
    static readonly float[] SecondPowerUpChances = [1, 0.7f, 0.4f, 0.3f, 0.2f];

    /// <summary>
    /// A player who may attack, with the ship, skill, wing and drone that were seen last. Any change means an attack.
    /// </summary>
    sealed class Sender
    {
        public int Ship;
        public int Skill;
        public int Wing;
        public int Drone;
        public double NextAttackTime = Never;

        /// <summary>Seconds that the next attack takes to charge.</summary>
        public double ChargeSeconds = 1;
    }

    readonly Dictionary<int, Sender> senders = [];
    readonly Queue<(int Seat, MatchAttack Attack, bool IsEvolved)> queuedAttacks = [];
    readonly AttackProtection protection = new();
    double nextDroneTime;
    int powerUpCount;
    bool isAttackRunning;

    /// <summary>Raised when an attack begins, with the sender's seat and the icon of the attack.</summary>
    public readonly Signal<(int Seat, string Icon)> Announced = new();

    /// <summary>Raised with the sender's seat when an attack was blocked.</summary>
    public readonly Signal<int> Blocked = new();

    /// <summary>
    /// Returns how far a player's next attack has charged, from 0 to 1; 0 for a ship that does not attack.
    /// </summary>
    public float GetChargeProgress(int seat)
    {
        if (MatchFlow.Current is not { } match || !senders.TryGetValue(seat, out Sender? sender))
            return 0;
        if (sender.NextAttackTime == Never)
            return 0;
        double secondsLeft = sender.NextAttackTime - match.PhaseSeconds;
        return (float)Math.Clamp(1 - secondsLeft / sender.ChargeSeconds, 0, 1);
    }

    /// <summary>Share that is left of the time in which this player cannot be attacked.</summary>
    public float ProtectionShare => MatchFlow.Current is { } match ? protection.GetShareLeft(match.PhaseSeconds) : 0;

    protected override void Start() => TrapManager.Enable();

    protected override void Update()
    {
        if (MatchFlow.Current is not { State.Phase: MatchPhase.Flying, Outcome: null } match)
            return;
        for (int i = 0; i < match.Players.Seats.Count; i++)
            WatchPlayer(match, match.Players.Seats[i], match.PhaseSeconds);
        if (!isAttackRunning && queuedAttacks.Count > 0)
            StartRoutine(RunNextAttack());
    }

    /// <summary>Compares a player with what was seen last, and starts the attacks that follow from it.</summary>
    void WatchPlayer(MatchFlow match, MatchSeat seat, double now)
    {
        if (!senders.TryGetValue(seat.Number, out Sender? sender))
            senders[seat.Number] = sender = new();
        MatchProgress progress = seat.Progress;
        if (progress.ShipsLeft <= 0 || seat.Exit != null)
            return;
        if (progress.Ship != sender.Ship || progress.Skill != sender.Skill)
            StartWithNewShip(sender, match, seat, now);
        if (now >= sender.NextAttackTime)
        {
            float intervalFactor = progress.IsSkillFrequent ? QuickIntervalFactor : 1;
            sender.ChargeSeconds = MatchAttack.GetInterval(progress.Ship, progress.Skill) * intervalFactor;
            sender.NextAttackTime = now + sender.ChargeSeconds;
            UseSkill(match, seat, now);
        }
        WatchWingAndDrone(sender, match, seat, now);
    }

    /// <summary>Players report a wing or a drone only while it attacks, so each new one means an attack.</summary>
    void WatchWingAndDrone(Sender sender, MatchFlow match, MatchSeat seat, double now)
    {
        MatchProgress progress = seat.Progress;
        if (progress.Wing != sender.Wing)
        {
            sender.Wing = progress.Wing;
            if (IsOpponent(match, seat) && EnemyBoostAttack.FindByWing(progress.Wing) is { } attack)
                QueueAttack(seat.Number, attack, isEvolved: false);
        }
        if (progress.Drone != sender.Drone)
        {
            sender.Drone = progress.Drone;
            if (IsOpponent(match, seat) && PlayerSession.CombatPower >= MinTargetCombatPower)
                QueueDrone(seat, OpponentDroneAttack.Decode(progress.Drone), now);
        }
    }

    /// <summary>
    /// Plans the first attack of a new ship. The first ship of a match waits until all players have found their way. A
    /// ship that is collected later attacks at once.
    /// </summary>
    static void StartWithNewShip(Sender sender, MatchFlow match, MatchSeat seat, double now)
    {
        int ship = seat.Progress.Ship;
        int skill = seat.Progress.Skill;
        float delay = 0;
        bool isFirstShip = sender.Ship == 0;
        if (isFirstShip)
        {
            float shipDelay = MatchAttack.GetFirstDelay(ship, skill, match.State.Id, seat.Number);
            delay = Math.Max(shipDelay, FirstAttackDelay);
        }
        bool hasSkill = MatchAttack.Find(ship, skill) != null || MatchSkill.IsForSupport(ship, skill);
        sender.Ship = ship;
        sender.Skill = skill;
        sender.ChargeSeconds = Math.Max(delay, 1);
        sender.NextAttackTime = hasSkill ? now + delay : Never;
    }

    static bool IsOpponent(MatchFlow match, MatchSeat seat) => !seat.IsMe && seat.Team != match.Me?.Team;

    /// <summary>What a player's skill means to this player depends on who uses it.</summary>
    void UseSkill(MatchFlow match, MatchSeat seat, double now)
    {
        if (seat.IsMe)
            UseOwnSkill(seat);
        else if (IsOpponent(match, seat))
            ReceiveAttack(seat, now);
        else
            HelpPartner(seat.Progress);
    }

    void UseOwnSkill(MatchSeat seat)
    {
        MatchProgress progress = seat.Progress;
        if (MatchSkill.IsForSupport(progress.Ship, progress.Skill))
            DropPowerUp();
        else
            SoundManager.Instance.PlayEffect("attack-sent");
        if (MatchAttack.Find(progress.Ship, progress.Skill) is { } attack)
            Announced.Raise((seat.Number, attack.Icon));
    }

    /// <summary>Lets an opponent attack this player, unless the attack is blocked.</summary>
    void ReceiveAttack(MatchSeat seat, double now)
    {
        MatchProgress progress = seat.Progress;
        if (MatchSkill.IsForSupport(progress.Ship, progress.Skill) || PlayerSession.CombatPower < MinTargetCombatPower)
            return;
        if (protection.TryBlockSkill(now))
        {
            Blocked.Raise(seat.Number);
            return;
        }
        // The protected time begins at once, because others may attack at the same moment, and this attack may have to
        // wait until the field is free.
        protection.Begin(now);
        QueueAttack(seat.Number, MatchAttack.Find(progress.Ship, progress.Skill)!, progress.EvolveLevel > 0);
    }

    /// <summary>
    /// Drops a power-up. In matches without protected time there may be two, with a chance that falls each time.
    /// </summary>
    void DropPowerUp()
    {
        float chance = SecondPowerUpChances[Math.Min(powerUpCount, SecondPowerUpChances.Length - 1)];
        powerUpCount++;
        bool hasSecond = AttackProtection.IsUnprotected && GameRandom.Fraction < chance;
        if (hasSecond)
            PowerUpDrop.Drop(new Vector2(-1.2f, 2), new Vector2(1.2f, 2));
        else
            PowerUpDrop.Drop(new Vector2(0, 2));
    }

    /// <summary>
    /// Lets a partner's skill help this player's ship, unless that is lost. Only the fifth skins of two ships do this.
    /// </summary>
    internal static void HelpPartner(MatchProgress partner)
    {
        if (partner.Skill != MatchSkill.OfFifthSkin || !PlayerShip.HasInstance || PlayerShip.Instance.IsDead)
            return;
        PlayerController.Instance.Weapons.Find(partner.Ship)?.ApplyPartnerSkill(PartnerHelpSeconds);
    }

    void QueueDrone(MatchSeat seat, OpponentDroneAttack? attack, double now)
    {
        if (attack == null || now < nextDroneTime || MatchFlow.Current!.Terms.IsSuperLeague)
            return;
        nextDroneTime = now + DroneInterval;
        if (protection.TryBlockDrone(now))
            Blocked.Raise(seat.Number);
        else
            QueueAttack(seat.Number, attack, isEvolved: false);
    }

    /// <summary>
    /// Starts an attack at once if it can overlap with others. Any other waits until the field is free.
    /// </summary>
    void QueueAttack(int seat, MatchAttack attack, bool isEvolved)
    {
        if (attack.CanOverlap)
        {
            Announced.Raise((seat, attack.Icon));
            StartRoutine(attack.Run(isEvolved, AttackProtection.IsUnprotected));
        }
        else if (queuedAttacks.Count < MaxQueuedAttacks)
        {
            queuedAttacks.Enqueue((seat, attack, isEvolved));
        }
    }

    /// <summary>Runs one attack at a time, because two at once might be impossible to dodge.</summary>
    IEnumerator RunNextAttack()
    {
        isAttackRunning = true;
        (int seat, MatchAttack attack, bool isEvolved) = queuedAttacks.Dequeue();
        Announced.Raise((seat, attack.Icon));
        if (attack is not OpponentDroneAttack && MatchFlow.Current is { } match)
            protection.Begin(match.PhaseSeconds);
        yield return attack.Run(isEvolved, AttackProtection.IsUnprotected);
        isAttackRunning = false;
    }
}
