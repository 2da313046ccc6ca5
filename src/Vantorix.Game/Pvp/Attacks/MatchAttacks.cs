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

    // Some squads of pilots protect the player: from skills for the first seconds of a battle, from drones after some
    // minutes, or from the first drones.
    const int SkillImmunitySeconds = 61;
    const int DroneImmunityStart = 240;
    const int BlockedFirstDrones = 3;
    const int MaxQueuedAttacks = 2;

    /// <summary>Time after an attack in which this player cannot be attacked again.</summary>
    const float ProtectionSeconds = 30;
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
    double protectedUntil;
    double nextDroneTime;
    int droneAttackCount;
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
    public float ProtectionShare
    {
        get
        {
            if (MatchFlow.Current is not { } match || IsUnrestricted)
                return 0;
            double secondsLeft = protectedUntil - match.PhaseSeconds;
            return (float)Math.Clamp(secondsLeft / ProtectionSeconds, 0, 1);
        }
    }

    /// <summary>Whether players get no protected time between two attacks in this kind of match.</summary>
    bool IsUnrestricted => MatchFlow.Current?.Terms.Kind is MatchKind.PvP1vs1Champion or MatchKind.PvP1vs1Friend;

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
        MatchProgress run = seat.Progress;
        if (run.ShipsLeft <= 0 || seat.Exit != null)
            return;
        if (run.Ship != sender.Ship || run.Skill != sender.Skill)
            StartWithNewShip(sender, match, seat, now);
        if (now >= sender.NextAttackTime)
        {
            float intervalFactor = run.IsSkillFrequent ? QuickIntervalFactor : 1;
            sender.ChargeSeconds = MatchAttack.GetInterval(run.Ship, run.Skill) * intervalFactor;
            sender.NextAttackTime = now + sender.ChargeSeconds;
            UseSkill(match, seat, now);
        }
        WatchWingAndDrone(sender, match, seat, now);
    }

    /// <summary>Players report a wing or a drone only while it attacks, so each new one means an attack.</summary>
    void WatchWingAndDrone(Sender sender, MatchFlow match, MatchSeat seat, double now)
    {
        MatchProgress run = seat.Progress;
        if (run.Wing != sender.Wing)
        {
            sender.Wing = run.Wing;
            if (IsOpponent(match, seat) && EnemyBoostAttack.FindByWing(run.Wing) is { } attack)
                QueueAttack(seat.Number, attack, isEvolved: false);
        }
        if (run.Drone != sender.Drone)
        {
            sender.Drone = run.Drone;
            if (IsOpponent(match, seat) && PlayerSession.CombatPower >= MinTargetCombatPower)
                QueueDrone(seat, OpponentDroneAttack.Decode(run.Drone), now);
        }
    }

    /// <summary>
    /// Plans the first attack of a new ship. The first ship of a match waits until all players have found their way. A
    /// ship that is collected later attacks at once.
    /// </summary>
    static void StartWithNewShip(Sender sender, MatchFlow match, MatchSeat seat, double now)
    {
        MatchProgress run = seat.Progress;
        float delay = 0;
        bool isFirstShip = sender.Ship == 0;
        if (isFirstShip)
        {
            float shipDelay = MatchAttack.GetFirstDelay(run.Ship, run.Skill, match.State.Id, seat.Number);
            delay = Math.Max(shipDelay, FirstAttackDelay);
        }
        bool hasSkill =
            MatchAttack.Find(run.Ship, run.Skill) != null || MatchAttack.IsSupportSkill(run.Ship, run.Skill);
        sender.Ship = run.Ship;
        sender.Skill = run.Skill;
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
        MatchProgress run = seat.Progress;
        if (MatchAttack.IsSupportSkill(run.Ship, run.Skill))
            DropPowerUp();
        else
            SoundManager.Instance.PlayEffect("attack-sent");
        if (MatchAttack.Find(run.Ship, run.Skill) is { } attack)
            Announced.Raise((seat.Number, attack.Icon));
    }

    /// <summary>Lets an opponent attack this player, unless the attack is blocked.</summary>
    void ReceiveAttack(MatchSeat seat, double now)
    {
        MatchProgress run = seat.Progress;
        if (MatchAttack.IsSupportSkill(run.Ship, run.Skill) || PlayerSession.CombatPower < MinTargetCombatPower)
            return;
        if (IsProtected(now) || TrapManager.TryAvoidTrap())
        {
            Blocked.Raise(seat.Number);
            return;
        }
        // The protected time begins at once, because others may attack at the same moment, and this attack may have to
        // wait until the field is free.
        protectedUntil = now + ProtectionSeconds;
        QueueAttack(seat.Number, MatchAttack.Find(run.Ship, run.Skill)!, run.EvolveLevel > 0);
    }

    /// <summary>
    /// Drops a power-up. In matches without protected time there may be two, with a chance that falls each time.
    /// </summary>
    void DropPowerUp()
    {
        float chance = SecondPowerUpChances[Math.Min(powerUpCount, SecondPowerUpChances.Length - 1)];
        powerUpCount++;
        bool hasSecond = IsUnrestricted && GameRandom.Fraction < chance;
        if (hasSecond)
            PowerUpDrop.Drop(new Vector2(-1.2f, 2), new Vector2(1.2f, 2));
        else
            PowerUpDrop.Drop(new Vector2(0, 2));
    }

    /// <summary>Whether an attack is blocked, by the protected time, the pilots or the ship.</summary>
    bool IsProtected(double now)
    {
        if (!IsUnrestricted && now < protectedUntil)
            return true;
        if (now < SkillImmunitySeconds && BattlePilots.HasSquad(PilotSquad.Space))
            return true;
        if (TheShip.Controller is not { Weapons.Current.CanOvercharge: true })
            return false;
        float chance = Ship10Weapon.AttackBlockChances.GetForRarity(PlayerController.Instance.Power.Level);
        return GameRandom.Fraction < (IsUnrestricted ? 1.5f * chance : chance);
    }

    /// <summary>
    /// Applies a partner's support skill to this player's ship, unless that is lost. Only two ships have such a skill,
    /// and only in their fifth skin.
    /// </summary>
    internal static void HelpPartner(MatchProgress partner)
    {
        if (partner.Skill != 5 || !PlayerShip.HasInstance || PlayerShip.Instance.IsDead)
            return;
        PlayerController.Instance.Weapons.Find(partner.Ship)?.HelpPartner(PartnerHelpSeconds);
    }

    void QueueDrone(MatchSeat seat, OpponentDroneAttack? attack, double now)
    {
        if (attack == null || now < nextDroneTime || MatchFlow.Current!.Terms.HasFullStrengthShips)
            return;
        nextDroneTime = now + DroneInterval;
        if (TryBlockDrone(now))
            Blocked.Raise(seat.Number);
        else
            QueueAttack(seat.Number, attack, isEvolved: false);
    }

    /// <summary>Returns whether the player's ship or pilots keep the drone away.</summary>
    bool TryBlockDrone(double now)
    {
        if (TheShip.Weapon is { RepelsOpponentDrones: true })
            return true;
        if (now > DroneImmunityStart && BattlePilots.HasSquad(PilotSquad.Supernova))
            return true;
        droneAttackCount++;
        return droneAttackCount <= BlockedFirstDrones && BattlePilots.HasSquad(PilotSquad.Spirit);
    }

    /// <summary>
    /// Starts an attack at once if it can overlap with others. Any other waits until the field is free.
    /// </summary>
    void QueueAttack(int seat, MatchAttack attack, bool isEvolved)
    {
        if (attack.CanOverlap)
        {
            Announced.Raise((seat, attack.Icon));
            StartRoutine(attack.Run(isEvolved, IsUnrestricted));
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
            protectedUntil = match.PhaseSeconds + ProtectionSeconds;
        yield return attack.Run(isEvolved, IsUnrestricted);
        isAttackRunning = false;
    }
}
