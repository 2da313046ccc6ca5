/*
 * Holds the list of demos that the gallery can show. A Demo is a name and an action that receives
 * the gallery, so the static list needs no gallery when it is built. The actions send enemies,
 * start attack routines, or create objects and add them to the gallery's spawnedObjects. Single
 * demos are written out, while special enemies, traps, drones and skin attacks come from the
 * game's own lists and numbers, so that new ones appear here by themselves. The two CreateDemo
 * overloads make the demos for drones and skin attacks.
 */
namespace Vantorix.Game;

// What the gallery shows, in order.
public sealed partial class EnemyAttackGallery
{
    /// <summary>
    /// Show runs each time the demo is chosen, so anything it creates has to be made inside the
    /// action and not while the list is built.
    /// </summary>
    sealed record Demo(string Name, Action<EnemyAttackGallery> Show);

    /// <summary>Templates in the folder "Hell".</summary>
    static readonly string[] HellGroups =
    [
        "Turrets",
        "Battery",
        "Pack",
        "Imps",
        "Pit",
        "Towers",
        "Forge",
        "Court",
        "Yard",
        "Watch",
        "Haunt",
        "Graves",
        "MineGame",
        "Lord",
        "Treasure",
    ];

    /// <summary>
    /// Must stay below HellGroups and in the same file: static fields are initialised in the order
    /// of the text, and HellGroups would still be null if it came later. The spread lists are read
    /// once, at that moment.
    /// </summary>
    static readonly Demo[] Demos =
    [
        new("Dynamite", static gallery => gallery.SendBigEnemies(LargeAttackKind.Dynamite)),
        new("Strong gun", static gallery => gallery.SendBigEnemies(LargeAttackKind.LockOnShot)),
        new("Shell", static gallery => gallery.SendBigEnemies(LargeAttackKind.Shell)),
        new("Web", static gallery => gallery.SendBigEnemies(LargeAttackKind.Web)),
        new("Strike", static gallery => gallery.SendBigEnemies(LargeAttackKind.FlashGun)),
        new(
            "Bombs",
            static gallery =>
                gallery.SendEnemies(
                    count: 5,
                    look: 1,
                    static enemy =>
                    {
                        // This callback is given to SendEnemies to set up the enemies it sends;
                        // the look alone doesn't make them bombers.
                        enemy.Fire.IsBomber = true;
                        enemy.Fire.HasDangerZoneBombs = true;
                    }
                )
        ),
        new("Aimed shot", static gallery => gallery.SendEnemies(count: 3, look: 12)),
        new(
            "Dive",
            static gallery =>
                gallery.SendEnemies(
                    count: 3,
                    look: 7,
                    static enemy =>
                    {
                        // FormationAttacks can be null. The demo relies on the enemies of
                        // SendEnemies having it, and fails if they don't.
                        DiveAttack dive = enemy.FormationAttacks!.Dive;
                        dive.IsPlanned = true;
                        dive.AimedChance = 60;
                        dive.Interval = 0.5f;
                    }
                )
        ),
        new(
            "Teleport",
            static gallery =>
                gallery.SendEnemies(
                    count: 3,
                    look: 14,
                    static enemy => enemy.FormationAttacks!.Teleport.IsPlanned = true
                )
        ),
        new(
            "Jump",
            static gallery =>
                gallery.SendEnemies(
                    count: 5,
                    look: 2,
                    setUpFlight: static flight =>
                    {
                        // Flight behaviour goes through setUpFlight, whereas changes to the enemy
                        // itself, as in the demos above, go through the other callback.
                        flight.ShouldJumpAtShip = true;
                        flight.SecondsBetweenJumps = 0.5f;
                        flight.JumpSeconds = 1.2f;
                    }
                )
        ),
        new(
            "Hunt",
            static gallery =>
                gallery.SendEnemies(
                    count: 4,
                    look: 10,
                    setUpFlight: static flight =>
                    {
                        flight.ShouldHuntShip = true;
                        flight.HuntSeconds = 1.5f;
                    }
                )
        ),
        new(
            "Lunge",
            static gallery =>
                gallery.SendEnemies(
                    count: 4,
                    look: 13,
                    setUpFlight: static flight =>
                    {
                        flight.ShouldLunge = true;
                        flight.LungeSeconds = 1.2f;
                        flight.SecondsBetweenLunges = 0.5f;
                    }
                )
        ),
        new(
            "Round",
            static gallery =>
                gallery.SendEnemies(
                    count: 4,
                    look: 15,
                    setUpFlight: static flight =>
                    {
                        flight.ShouldFlyPast = true;
                        // Set together with ShouldFlyPast, so that the enemies come round again
                        // instead of passing just once.
                        flight.ShouldRepeatFlyPast = true;
                    }
                )
        ),
        new(
            "Tour",
            static gallery =>
                gallery.SendEnemies(
                    count: 3,
                    look: 8,
                    template: "Enemies/Gun",
                    setUpFlight: static flight =>
                    {
                        // The only demo of this kind that names its own template, "Enemies/Gun",
                        // instead of leaving the choice to SendEnemies.
                        flight.IsTeleporter = true;
                        flight.TeleporterMoveSeconds = 1;
                    }
                )
        ),
        new("Last shots", static gallery => gallery.SendLastShots()),
        new("Element trails", static gallery => gallery.SendTrails()),
        new("Element clouds", static gallery => gallery.PlayElementClouds()),
        new(
            "Bomb enemies",
            static gallery => gallery.SpawnInRow(5, static position => Pools.Spawn("Enemies/Bomb", position))
        ),
        new("Rocks", static gallery => gallery.SendRocks()),
        new(
            "Falling laser",
            static gallery =>
                gallery.SpawnInRow(
                    3,
                    static position =>
                    {
                        // Keeps the x of the place in the row but replaces y with 0, so all three
                        // are at the same height.
                        LaserBomb laser = Pools.Spawn<LaserBomb>("LaserBomb", position with { Y = 0 });
                        // Spawning alone is not relied on to start the laser; the countdown is
                        // started by hand.
                        laser.StartCountdown();
                        return laser.GameObject;
                    }
                )
        ),
        .. SpecialEnemy.All.SelectMany(static special =>
            special.Templates.Select(
                (template, i) =>
                    new Demo(
                        template,
                        gallery =>
                        {
                            // Spawn isn't told which template is wanted. The level is all that
                            // differs between the demos of one special enemy, so it must be set
                            // first: the third template (i = 2) is shown with level 3.
                            CurrentBattle.Level = i + 1;
                            gallery.spawnedObjects.Add(special.Spawn(wave: null, health: 30));
                        }
                    )
            )
        ),
        .. HellGroups.Select(static group => new Demo(
            "Hell: " + group,
            gallery => gallery.spawnedObjects.Add(Templates.Create("Hell/" + group))
        )),
        .. BattleTrap.All.Select(static trap => new Demo(trap.Type.ToString(), gallery => trap.Send(gallery))),
        .. Enumerable
            .Range(1, GameNumbers.DroneCount)
            .SelectMany(static drone =>
                (Demo[])
                    [CreateDemo(drone, $"Drone {drone}", skin: 2), CreateDemo(drone, $"Drone {drone} strong", skin: 4)]
            ),
        new("Mist", static gallery => gallery.spawnedObjects.Add(Pools.Spawn("Attacks/Mist"))),
        .. SkinAttack.All.SelectMany(static attack => (Demo[])[CreateDemo(attack, false), CreateDemo(attack, true)]),
    ];

    /// <summary>
    /// Creates the attack inside the action, so each showing begins with a new one. The list calls
    /// this twice for each drone, with skin 2 and then skin 4, which puts the plain and the strong
    /// version next to each other.
    /// </summary>
    static Demo CreateDemo(int drone, string name, int skin) =>
        new(
            name,
            gallery =>
                gallery.StartRoutine(new OpponentDroneAttack(drone, skin).Run(isEvolved: false, isUnprotected: false))
        );

    /// <summary>
    /// Makes a demo for one skin attack, either plain or evolved. The list asks for both in turn,
    /// so an attack called A appears as "Match: A" and then as "Match: A evolved".
    /// </summary>
    static Demo CreateDemo(SkinAttack attack, bool isEvolved)
    {
        // Some attacks need enemies as targets, and start when these have arrived.
        bool needsEnemies = attack.Origin == StrikeOrigin.OnEnemies;
        return new Demo(
            $"Match: {attack.Name}{(isEvolved ? " evolved" : "")}",
            gallery =>
            {
                // The enemies are sent at once and the attack follows 1.5 seconds later. For
                // attacks with another origin no enemies are sent and the delay is 0.
                if (needsEnemies)
                    gallery.SendEnemies(count: 5, look: 3);
                // The routine is started on the gallery itself, so the gallery is what keeps it
                // running. A slower arrival of the enemies would need a longer delay here, since
                // the time is fixed and nothing waits for them.
                gallery.CallLater(
                    () => gallery.StartRoutine(attack.Run(isEvolved, isUnprotected: false)),
                    needsEnemies ? 1.5f : 0
                );
            }
        );
    }
}
