using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Watches the ships of all players in a match. A ship with a match skill attacks when its pilot collects it, and then
/// at regular intervals. Only the ships are sent over the network: each client runs the attacks on its own player.
/// </summary>
public sealed class MatchAttacks : Component
{
    /// <summary>Players with less combat power are not attacked.</summary>
    public const int MinTargetPower = 200_001;

    /// <summary>Index of the ship that keeps opponents' drones away once it has evolved twice.</summary>
    const int RepellingShip = ShipIndex.Ship12;

    const int SkillImmunitySeconds = 61;
    const int DroneImmunityStart = 240;
    const int BlockedFirstDrones = 3;
    const int MaxWaiting = 2;
    const float ProtectionSeconds = 30;
    const float DroneInterval = 25;
    const float FirstAttackDelay = 20;
    const float QuickFactor = 0.7f;
    const float Never = float.MaxValue;
    const float PartnerHelpSeconds = 5;

    static readonly float[] SecondPowerUpChances = [1, 0.7f, 0.4f, 0.3f, 0.2f];

    /// <summary>A player's ship, skill, wing and drone, as last seen, and the time of the next attack.</summary>
    sealed class Sender
    {
        public int Ship;
        public int Skill;
        public int Wing;
        public int Drone;
        public double Next = Never;
        public double Wait = 1;
    }

    readonly Dictionary<int, Sender> senders = [];
    readonly Queue<(int Seat, MatchAttack Attack, bool IsEvolved)> waiting = [];
    double protectedUntil;
    double nextDrone;
    int drones;
    int powerUpCount;
    bool isBusy;

    /// <summary>Raised when an attack begins, with the sender's seat and the icon of the attack.</summary>
    public readonly Signal<(int Seat, string Icon)> Announced = new();

    /// <summary>Raised with the sender's seat when an attack was blocked.</summary>
    public readonly Signal<int> Blocked = new();

    /// <summary>
    /// Returns how far a player's next attack has charged, from 0 to 1; 0 for a ship that does not attack.
    /// </summary>
    public float ChargeOf(int seat) =>
        MatchFlow.Current is { } match && senders.TryGetValue(seat, out Sender? sender) && sender.Next != Never
            ? (float)Math.Clamp(1 - (sender.Next - match.BattleSeconds) / sender.Wait, 0, 1)
            : 0;

    /// <summary>Share that is left of the time in which this player cannot be attacked.</summary>
    public float ProtectionShare =>
        MatchFlow.Current is { } match && !IsUnrestricted
            ? (float)Math.Clamp((protectedUntil - match.BattleSeconds) / ProtectionSeconds, 0, 1)
            : 0;

    /// <summary>Whether players get no protected time between two attacks in this kind of match.</summary>
    bool IsUnrestricted => MatchFlow.Current?.Terms.kind is PVPType.PvP1vs1Champion or PVPType.PvPSocketInvite;

    protected override void Start() => GameManager.Instance.EnableTraps();

    protected override void Update()
    {
        if (MatchFlow.Current is not { State.phase: MatchPhase.Flying, Outcome: null } match)
            return;
        for (int i = 0; i < match.Seats.Count; i++)
            Watch(match, match.Seats[i], match.BattleSeconds);
        if (!isBusy && waiting.Count > 0)
            StartRoutine(RunNextAttack());
    }

    void Watch(MatchFlow match, MatchSeat seat, double now)
    {
        if (!senders.TryGetValue(seat.Number, out Sender? sender))
            senders[seat.Number] = sender = new();
        MatchRun run = seat.Run;
        if (run.lives <= 0 || seat.Exit != null)
            return;
        if ((run.ship, run.skill) != (sender.Ship, sender.Skill))
        {
            bool hasSkill = MatchAttack.Of(run.ship, run.skill) != null || MatchAttack.IsHelp(run.ship, run.skill);
            // The first ship of a match waits until all players have found their way. A ship that is collected later
            // attacks at once.
            float delay =
                sender.Ship == 0
                    ? Math.Max(
                        MatchAttack.FirstDelayOf(run.ship, run.skill, match.State.id, seat.Number),
                        FirstAttackDelay
                    )
                    : 0;
            sender.Ship = run.ship;
            sender.Skill = run.skill;
            sender.Wait = Math.Max(delay, 1);
            sender.Next = hasSkill ? now + delay : Never;
        }
        if (now >= sender.Next)
        {
            sender.Wait = MatchAttack.IntervalOf(run.ship, run.skill) * (run.isQuick ? QuickFactor : 1);
            sender.Next = now + sender.Wait;
            UseSkill(match, seat, now);
        }
        if (run.wing != sender.Wing)
        {
            sender.Wing = run.wing;
            if (IsOpponent(match, seat) && EnemyBoostAttack.OfWing(run.wing) is { } attack)
                QueueAttack(seat.Number, attack, isEvolved: false);
        }
        if (run.drone != sender.Drone)
        {
            sender.Drone = run.drone;
            if (IsOpponent(match, seat) && ItemManager.combatPower >= MinTargetPower)
                QueueDrone(seat, OpponentDroneAttack.Decode(run.drone), now);
        }
    }

    static bool IsOpponent(MatchFlow match, MatchSeat seat) => !seat.IsMe && seat.Side != match.Me?.Side;

    void UseSkill(MatchFlow match, MatchSeat seat, double now)
    {
        MatchRun run = seat.Run;
        bool isHelp = MatchAttack.IsHelp(run.ship, run.skill);
        if (seat.IsMe)
        {
            if (isHelp)
                DropPower();
            else
                SoundManager.Instance.PlaySoundFx("attack-sent");
            if (MatchAttack.Of(run.ship, run.skill) is { } own)
                Announced.Raise((seat.Number, own.Icon));
            return;
        }
        if (!IsOpponent(match, seat))
        {
            Help(run);
            return;
        }
        if (isHelp || ItemManager.combatPower < MinTargetPower)
            return;
        if (IsProtected(now) || TrapManager.CheckTrapAvoid())
        {
            Blocked.Raise(seat.Number);
            return;
        }
        // The protected time begins at once, because others may attack at the same moment, and this attack may have to
        // wait until the field is free.
        protectedUntil = now + ProtectionSeconds;
        QueueAttack(seat.Number, MatchAttack.Of(run.ship, run.skill)!, run.evolve > 0);
    }

    /// <summary>
    /// Drops a power-up. In matches without protected time there may be two, with a chance that falls each time.
    /// </summary>
    void DropPower()
    {
        float chance = SecondPowerUpChances[Math.Min(powerUpCount++, SecondPowerUpChances.Length - 1)];
        PowerUpDrop.Drop(IsUnrestricted && Rng.Value < chance ? [new(-1.2f, 2), new(1.2f, 2)] : [new(0, 2)]);
    }

    bool IsProtected(double now)
    {
        if (
            (!IsUnrestricted && now < protectedUntil)
            || (now < SkillImmunitySeconds && PlayerController.HasSquad(PilotSquad.Space))
        )
            return true;
        if (TheShip.Controller is not { isShip10WithSkin5: true })
            return false;
        float chance = PlayerController.ship10skin5_atkBlock.At(PlayerController.Instance.levelBull);
        return Rng.Value < (IsUnrestricted ? 1.5f * chance : chance);
    }

    /// <summary>
    /// Applies the support skills that two of the fifth skins have for a partner, unless the player's own ship is lost.
    /// </summary>
    internal static void Help(MatchRun partner)
    {
        if (partner.skill != 5 || !Player.instanceExists || Player.Instance.isDead)
            return;
        Player ship = Player.Instance;
        if (partner.ship == 10)
        {
            ship.SetShield(PartnerHelpSeconds);
            ship.ActivateShip10ShieldBuff(true);
            ship.Invoke(() => ship.ActivateShip10ShieldBuff(false), PartnerHelpSeconds);
        }
        else if (partner.ship == 9)
        {
            ship.SuperPower(10 - PartnerHelpSeconds);
        }
    }

    void QueueDrone(MatchSeat seat, OpponentDroneAttack? attack, double now)
    {
        if (
            attack == null
            || now < nextDrone
            || MatchFlow.Current!.Terms.kind is PVPType.PvP1vs1Super or PVPType.PvP1vs3Super or PVPType.PvP2vs2Super
        )
            return;
        nextDrone = now + DroneInterval;
        bool repels = TheShip.Index == RepellingShip && Player.Instance.evolveLevel >= 2;
        if (
            repels
            || (now > DroneImmunityStart && PlayerController.HasSquad(PilotSquad.Supernova))
            || (drones++ < BlockedFirstDrones && PlayerController.HasSquad(PilotSquad.Spirit))
        )
            Blocked.Raise(seat.Number);
        else
            QueueAttack(seat.Number, attack, isEvolved: false);
    }

    void QueueAttack(int seat, MatchAttack attack, bool isEvolved)
    {
        if (attack.NeedsNoFreeField)
        {
            Announced.Raise((seat, attack.Icon));
            StartRoutine(attack.Send(isEvolved, IsUnrestricted));
        }
        else if (waiting.Count < MaxWaiting)
        {
            waiting.Enqueue((seat, attack, isEvolved));
        }
    }

    /// <summary>Runs one attack at a time, because two at once might be impossible to dodge.</summary>
    IEnumerator RunNextAttack()
    {
        isBusy = true;
        (int seat, MatchAttack attack, bool isEvolved) = waiting.Dequeue();
        Announced.Raise((seat, attack.Icon));
        if (attack is not OpponentDroneAttack && MatchFlow.Current is { } match)
            protectedUntil = match.BattleSeconds + ProtectionSeconds;
        yield return attack.Send(isEvolved, IsUnrestricted);
        isBusy = false;
    }
}
