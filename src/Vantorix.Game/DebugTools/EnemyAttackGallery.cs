namespace Vantorix.Game;

/// <summary>
/// Shows all movements and special attacks of wave enemies, and all hazards, against a ship that cannot die. The left
/// and right arrow keys switch between them.
/// </summary>
public sealed class EnemyAttackGallery : Component
{
    sealed record Demo(string Name, Action<EnemyAttackGallery> Show);

    /// <summary>The distance between two enemies that stand side by side.</summary>
    const float PlaceWidth = 1.2f;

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
        "Circle",
        "Lord",
        "Treasure",
    ];

    static readonly Demo[] Demos =
    [
        new("Dynamite", static gallery => gallery.SendBigEnemies(attackIndex: 0)),
        new("Strong gun", static gallery => gallery.SendBigEnemies(attackIndex: 1)),
        new("Shell", static gallery => gallery.SendBigEnemies(attackIndex: 3)),
        new("Web", static gallery => gallery.SendBigEnemies(attackIndex: 4)),
        new("Strike", static gallery => gallery.SendBigEnemies(attackIndex: 5)),
        new(
            "Bombs",
            static gallery =>
                gallery.SendEnemies(
                    count: 5,
                    look: 1,
                    static enemy =>
                    {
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
                        flight.IsTeleporter = true;
                        flight.TeleporterMoveSeconds = 1;
                    }
                )
        ),
        new("Last shots", static gallery => gallery.SendLastShots()),
        new("Element trails", static gallery => gallery.SendTrails()),
        new("Element clouds", static gallery => gallery.SpawnInRow(5, PlayCloud)),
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
                        LaserBomb laser = Pools.Spawn<LaserBomb>("BombLaser", position with { Y = 0 });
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

    static Demo CreateDemo(int drone, string name, int skin) =>
        new(
            name,
            gallery =>
                gallery.StartRoutine(new OpponentDroneAttack(drone, skin).Run(isEvolved: false, isUnrestricted: false))
        );

    static Demo CreateDemo(SkinAttack attack, bool isEvolved)
    {
        // Some attacks need enemies as targets, and start when these have arrived.
        bool needsEnemies = attack.Origin == StrikeOrigin.OnEnemies;
        return new Demo(
            $"Match: {attack.Name}{(isEvolved ? " evolved" : "")}",
            gallery =>
            {
                if (needsEnemies)
                    gallery.SendEnemies(count: 5, look: 3);
                gallery.CallLater(
                    () => gallery.StartRoutine(attack.Run(isEvolved, isUnrestricted: false)),
                    needsEnemies ? 1.5f : 0
                );
            }
        );
    }

    readonly List<GameObject> spawnedObjects = [];
    Text titleText = null!;
    Text numbersText = null!;
    int shownIndex;

    public static void Register() =>
        Scenes.Register(
            nameof(EnemyAttackGallery),
            static () =>
            {
                BattleManager battle = new GameObject(nameof(BattleManager)).Add<BattleManager>();
                battle.Mode = BattleMode.Campaign;
                battle.GameObject.Add<BattleScreen>().Enabled = false;
                battle.Enabled = false;
                Templates.Create(PlayerShipTemplate.Name, PlayerShipTemplate.StartPosition);
                new GameObject(nameof(EnemyAttackGallery)).Add<EnemyAttackGallery>();
            }
        );

    protected override void Start()
    {
        BattleManager.State = BattleState.Playing;
        PlayerShip.Instance.CanDie = false;
        (titleText, numbersText) = GalleryText.Create();
        Show(0);
    }

    protected override void Update()
    {
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        if (Input.WasKeyPressed(Key.Right))
            Show(shownIndex + 1);
        if (Input.WasKeyPressed(Key.Left))
            Show(shownIndex - 1);
        numbersText.Value =
            $"{Battlefield.Enemies.Count} enemies   {WaveTracker.Count} awaited   {PatternField.Count} bullets";
    }

    public void Show(int index)
    {
        StopAllRoutines();
        GameObject[] leftovers = [.. spawnedObjects, .. Battlefield.Enemies.Select(static enemy => enemy.GameObject)];
        foreach (GameObject leftover in leftovers)
        {
            if (leftover is { IsDestroyed: false, IsActiveSelf: true } && !Pools.Despawn(leftover))
                leftover.Destroy();
        }
        spawnedObjects.Clear();
        PatternField.Clear();
        foreach (BulletObject bullet in GameObject.FindAll<BulletObject>().ToArray())
            PatternPool.Release(bullet.GameObject);
        shownIndex = (index + Demos.Length) % Demos.Length;
        titleText.Value = $"{shownIndex + 1}/{Demos.Length}  {Demos[shownIndex].Name}";
        Demos[shownIndex].Show(this);
    }

    /// <summary>Returns positions side by side in the upper half of the field.</summary>
    static IEnumerable<Vector2> GetRowPositions(int count) =>
        Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * PlaceWidth, 3.5f));

    void SpawnInRow(int count, Func<Vector2, GameObject> spawn) =>
        spawnedObjects.AddRange(GetRowPositions(count).Select(spawn));

    static GameObject PlayCloud(Vector2 position)
    {
        int column = (int)MathF.Round(position.X / PlaceWidth + 2);
        OneShotEffect cloud = Pools.Spawn<OneShotEffect>("ElemDBomb_" + (ElementType)(1 + column), position);
        cloud.Play();
        return cloud.GameObject;
    }

    /// <param name="attackIndex">The <see cref="LargeEnemyAttack.Index"/>.</param>
    void SendBigEnemies(int attackIndex) =>
        SendEnemies(
            count: 2,
            look: 9,
            enemy =>
            {
                LargeEnemyAttack attack = enemy.LargeAttack!;
                attack.IsPlanned = true;
                attack.Index = attackIndex;
                attack.Mark.SetActive(true);
            }
        );

    /// <summary>Spawns enemies that fly to places side by side.</summary>
    /// <param name="look">The number of their sprite.</param>
    List<Enemy> SendEnemies(
        int count,
        int look,
        Action<Enemy>? setUpEnemy = null,
        Action<FlightData>? setUpFlight = null,
        string template = "Enemies/WaveEnemy"
    )
    {
        List<Enemy> enemies = [];
        foreach (Vector2 place in GetRowPositions(count))
        {
            Enemy enemy = Pools.Spawn<Enemy>(template, new Vector2(8, 0));
            enemy.ApplyWaveData(
                new()
                {
                    Health = 100,
                    FireStartDelay = 0.5f,
                    BulletSpeed = 4,
                    IsShooter = true,
                    ShouldFireRepeatedly = true,
                    FireInterval = 2,
                    Kind = look,
                }
            );
            enemy.StartInWave();
            setUpEnemy?.Invoke(enemy);
            FlyIn(enemy.Flight!, place, setUpFlight);
            enemies.Add(enemy);
            spawnedObjects.Add(enemy.GameObject);
        }
        return enemies;
    }

    /// <summary>
    /// Flies the enemy in on a short path. <paramref name="setUpFlight"/> defines its movement after that.
    /// </summary>
    static void FlyIn(EnemyFlight fly, Vector2 place, Action<FlightData>? setUpFlight)
    {
        FlightData flight = new()
        {
            EntrySeconds = 0.8f,
            SecondsBeforeLunging = 0.2f,
            SecondsBeforeFlyPast = 0.2f,
            SecondsBetweenFlyPasts = 1,
        };
        setUpFlight?.Invoke(flight);
        flight.EntryPoints = flight.IsTeleporter
            ? [place, place with { Y = 0 }, -place]
            : [place with { Y = 8 }, place];
        fly.StartFlight(flight);
    }

    /// <summary>Sends enemies that fire a last shot when they die, and kills them soon after.</summary>
    void SendLastShots()
    {
        List<Enemy> enemies = SendEnemies(count: 5, look: 19, static enemy => enemy.DeathShot!.IsArmed = true);
        foreach (Enemy enemy in enemies)
            enemy.CallLater(enemy.Kill, 1.5f);
    }

    void SendTrails()
    {
        List<Enemy> enemies = SendEnemies(
            count: 5,
            look: 14,
            setUpFlight: static flight =>
            {
                flight.ShouldHuntShip = true;
                flight.HuntSeconds = 2;
            }
        );
        for (int i = 0; i < enemies.Count; i++)
        {
            ElementalTrail trail = enemies[i].GetOrAdd<ElementalTrail>();
            trail.Show((ElementType)(i + 1));
        }
    }

    void SendRocks()
    {
        for (int i = 0; i < 6; i++)
        {
            Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(-3 + i * 1.2f, 6.5f + i % 2));
            rock.ApplyWaveData(
                new()
                {
                    Size = i % 3 + 1,
                    Health = 50,
                    Speed = 1.5f,
                    IsIron = i == 4,
                    IsExplosive = i == 5,
                }
            );
            spawnedObjects.Add(rock.GameObject);
        }
    }
}
