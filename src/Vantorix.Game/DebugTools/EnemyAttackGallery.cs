namespace Vantorix.Game;

/// <summary>
/// Shows all movements and special attacks of wave enemies, and all hazards, against a ship that cannot die. The left
/// and right arrow keys switch between them.
/// </summary>
public sealed class EnemyAttackGallery : Component
{
    sealed record Demo(string Name, Action<EnemyAttackGallery> Show);

    const float PlaceWidth = 1.2f;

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
        new("Dynamite", static gallery => gallery.SendBigEnemies(0)),
        new("Strong gun", static gallery => gallery.SendBigEnemies(1)),
        new("Shell", static gallery => gallery.SendBigEnemies(3)),
        new("Web", static gallery => gallery.SendBigEnemies(4)),
        new("Strike", static gallery => gallery.SendBigEnemies(5)),
        new(
            "Bombs",
            static gallery =>
                gallery.Send(
                    5,
                    1,
                    static enemy =>
                    {
                        enemy.isFireBomb = true;
                        enemy.isDeadZone = true;
                    }
                )
        ),
        new("Aimed shot", static gallery => gallery.Send(3, 12)),
        new(
            "Dive",
            static gallery =>
                gallery.Send(
                    3,
                    7,
                    static enemy =>
                    {
                        enemy.isFast = true;
                        enemy.rateTargetPlayer = 60;
                        enemy.loopFastAttack = 0.5f;
                    }
                )
        ),
        new("Teleport", static gallery => gallery.Send(3, 14, static enemy => enemy.isTeleAttack = true)),
        new(
            "Jump",
            static gallery =>
                gallery.Send(
                    5,
                    2,
                    setUpFlight: static flight =>
                    {
                        flight.jumpToChar = true;
                        flight.delayJump = 0.5f;
                        flight.durationHit = 1.2f;
                    }
                )
        ),
        new(
            "Hunt",
            static gallery =>
                gallery.Send(
                    4,
                    10,
                    setUpFlight: static flight =>
                    {
                        flight.moveToChar = true;
                        flight.durationMoveToChar = 1.5f;
                    }
                )
        ),
        new(
            "Lunge",
            static gallery =>
                gallery.Send(
                    4,
                    13,
                    setUpFlight: static flight =>
                    {
                        flight.isSquidMove = true;
                        flight.durationSquidMove = 1.2f;
                        flight.durationBetweenSquidMove = 0.5f;
                    }
                )
        ),
        new(
            "Round",
            static gallery =>
                gallery.Send(
                    4,
                    15,
                    setUpFlight: static flight =>
                    {
                        flight.isMoveRound = true;
                        flight.isLoopMoveAround = true;
                    }
                )
        ),
        new(
            "Tour",
            static gallery =>
                gallery.Send(
                    3,
                    8,
                    template: "EnemyGun",
                    setUpFlight: static flight =>
                    {
                        flight.isTeleEnemy = true;
                        flight.durationMoveTele = 1;
                    }
                )
        ),
        new("Last shots", static gallery => gallery.SendLastShots()),
        new("Element trails", static gallery => gallery.SendTrails()),
        new("Element clouds", static gallery => gallery.SpawnInRow(5, PlayCloud)),
        new(
            "Bomb enemies",
            static gallery => gallery.SpawnInRow(5, static position => Pools.Spawn("EnemyBomb", position))
        ),
        new("Rocks", static gallery => gallery.SendRocks()),
        new(
            "Falling laser",
            static gallery =>
                gallery.SpawnInRow(
                    3,
                    static position =>
                    {
                        BombLaser laser = Pools.Spawn<BombLaser>("BombLaser", position with { Y = 0 });
                        laser.StartBomb();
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
                            GameManager.levelScene = i + 1;
                            gallery.spawned.Add(special.Spawn(null, 30));
                        }
                    )
            )
        ),
        .. HellGroups.Select(static group => new Demo(
            "Hell: " + group,
            gallery => gallery.spawned.Add(Templates.Create("Hell/" + group))
        )),
        .. BattleTrap.All.Select(static trap => new Demo(trap.Type.ToString(), gallery => trap.Send(gallery))),
        .. Enumerable
            .Range(1, GameNumbers.MAX_DRONE)
            .SelectMany(static drone =>
                (Demo[])[DemoOf(drone, $"Drone {drone}", 2), DemoOf(drone, $"Drone {drone} strong", 4)]
            ),
        new("Mist", static gallery => gallery.spawned.Add(Pools.Spawn("Attacks/Mist"))),
        .. SkinAttack.All.SelectMany(static attack => (Demo[])[DemoOf(attack, false), DemoOf(attack, true)]),
    ];

    static Demo DemoOf(int drone, string name, int power) =>
        new(name, gallery => gallery.StartRoutine(new OpponentDroneAttack(drone, power).Send(false, false)));

    static Demo DemoOf(SkinAttack attack, bool isEvolved)
    {
        // Some attacks need enemies as targets, and start when these have arrived.
        bool needsEnemies = attack.Way == StrikeOrigin.OnEnemies;
        return new Demo(
            $"Match: {attack.Name}{(isEvolved ? " evolved" : "")}",
            gallery =>
            {
                if (needsEnemies)
                    gallery.Send(5, 3);
                gallery.Invoke(
                    () => gallery.StartRoutine(attack.Send(isEvolved, isUnrestricted: false)),
                    needsEnemies ? 1.5f : 0
                );
            }
        );
    }

    readonly List<GameObject> spawned = [];
    Text title = null!;
    Text numbers = null!;
    int shown;

    public static void Register() =>
        Scenes.Register(
            nameof(EnemyAttackGallery),
            static () =>
            {
                GameManager battle = new GameObject(nameof(GameManager)).Add<GameManager>();
                battle.Mode = BattleMode.Campaign;
                battle.Enabled = battle.GameObject.Add<UIGameplay>().Enabled = false;
                Templates.Create(PlayerShip.Template, PlayerShip.StartPosition);
                new GameObject(nameof(EnemyAttackGallery)).Add<EnemyAttackGallery>();
            }
        );

    protected override void Start()
    {
        GameManager.state = GameManager.State.Playing;
        Player.Instance.canDie = false;
        (title, numbers) = GalleryText.Make();
        Show(0);
    }

    protected override void Update()
    {
        PlayerController.Instance.shootBanned = true;
        if (Input.KeyDown(Key.Right))
            Show(shown + 1);
        if (Input.KeyDown(Key.Left))
            Show(shown - 1);
        numbers.Value =
            $"{GameManager.aliveEnemies.Count} enemies   {WaveTracker.Count} awaited   {PatternField.Count} bullets";
    }

    public void Show(int index)
    {
        StopAllRoutines();
        GameObject[] leftovers = [.. spawned, .. GameManager.aliveEnemies.Select(static enemy => enemy.GameObject)];
        foreach (GameObject leftover in leftovers)
        {
            if (leftover is { IsDestroyed: false, ActiveSelf: true } && !Pools.Despawn(leftover))
                leftover.Destroy();
        }
        spawned.Clear();
        PatternField.Clear();
        foreach (SkarvelBullet bullet in GameObject.FindAll<SkarvelBullet>().ToArray())
            SkarvelObjectPool.ReleasePooledObject(bullet.GameObject);
        shown = (index + Demos.Length) % Demos.Length;
        title.Value = $"{shown + 1}/{Demos.Length}  {Demos[shown].Name}";
        Demos[shown].Show(this);
    }

    /// <summary>Returns positions side by side in the upper half of the field.</summary>
    static IEnumerable<Vector2> RowPositions(int count) =>
        Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * PlaceWidth, 3.5f));

    void SpawnInRow(int count, Func<Vector2, GameObject> spawn) => spawned.AddRange(RowPositions(count).Select(spawn));

    static GameObject PlayCloud(Vector2 position)
    {
        int column = (int)MathF.Round(position.X / PlaceWidth + 2);
        MGEffectOneShot cloud = Pools.Spawn<MGEffectOneShot>("ElemDBomb_" + (ElementType)(1 + column), position);
        cloud.Play();
        return cloud.GameObject;
    }

    void SendBigEnemies(int kind) =>
        Send(
            2,
            9,
            enemy =>
            {
                enemy.bigEnemy = 1;
                enemy.typeBigEnemy = kind;
                enemy.effectBigEnemy!.SetActive(true);
            }
        );

    /// <summary>Spawns enemies that fly to places side by side.</summary>
    List<Enemy> Send(
        int count,
        int kind,
        Action<Enemy>? setUpEnemy = null,
        Action<EnemyFlyObject>? setUpFlight = null,
        string template = "EnemyNew"
    )
    {
        List<Enemy> enemies = [];
        foreach (Vector2 place in RowPositions(count))
        {
            Enemy enemy = Pools.Spawn<Enemy>(template, new Vector2(8, 0));
            enemy.SetInfo(
                new()
                {
                    hp = 100,
                    delayStartFire = 0.5f,
                    speedBullet = 4,
                    isFire = true,
                    isLoop = true,
                    timeLoop = 2,
                    typeEnemy = kind,
                }
            );
            enemy.StartNew(0, 0);
            setUpEnemy?.Invoke(enemy);
            Fly(enemy.eFly!, place, setUpFlight);
            enemies.Add(enemy);
            spawned.Add(enemy.GameObject);
        }
        return enemies;
    }

    /// <summary>
    /// Flies the enemy in on a short path. <paramref name="setUpFlight"/> defines its movement after that.
    /// </summary>
    static void Fly(EnemyFly fly, Vector2 place, Action<EnemyFlyObject>? setUpFlight)
    {
        EnemyFlyObject flight = new()
        {
            durationMove = 0.8f,
            timeDelayMoveSquid = 0.2f,
            delayStartMoveAround = 0.2f,
            delayNextMoveAround = 1,
        };
        setUpFlight?.Invoke(flight);
        flight.paths = flight.isTeleEnemy ? [place, place with { Y = 0 }, -place] : [place with { Y = 8 }, place];
        fly.StartFly(flight);
    }

    /// <summary>Sends enemies that fire a last shot when they die, and kills them soon after.</summary>
    void SendLastShots()
    {
        List<Enemy> enemies = Send(
            5,
            19,
            static enemy =>
            {
                enemy.randomFireSpecial = 0;
                enemy.maxRandomFire = 100;
            }
        );
        foreach (Enemy enemy in enemies)
            enemy.Invoke(enemy.Kill, 1.5f);
    }

    void SendTrails()
    {
        List<Enemy> enemies = Send(
            5,
            14,
            setUpFlight: static flight =>
            {
                flight.moveToChar = true;
                flight.durationMoveToChar = 2;
            }
        );
        for (int i = 0; i < enemies.Count; i++)
        {
            MGElementalTrail trail = enemies[i].GetOrAdd<MGElementalTrail>();
            trail.elemType = (ElementType)(i + 1);
            trail.ActivateTrail(true, 0);
        }
    }

    void SendRocks()
    {
        for (int i = 0; i < 6; i++)
        {
            Stone rock = Pools.Spawn<Stone>("Rock", new Vector2(-3 + i * 1.2f, 6.5f + i % 2));
            rock.SetInfo(
                new()
                {
                    type = i % 3 + 1,
                    hp = 50,
                    speed = 1.5f,
                    isIron = i == 4,
                    isExplosive = i == 5,
                }
            );
            spawned.Add(rock.GameObject);
        }
    }
}
