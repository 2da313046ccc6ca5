namespace Vantorix.Game;

/// <summary>
/// Shows all movements and special attacks of wave enemies, and all hazards, against a ship that cannot die. The left
/// and right arrow keys switch between them.
/// </summary>
public sealed class EnemyAttackGallery : Component
{
    sealed record Demo(string Name, Action<EnemyAttackGallery> Show);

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
        new("Dynamite", static g => g.SendBig(0)),
        new("Strong gun", static g => g.SendBig(1)),
        new("Shell", static g => g.SendBig(3)),
        new("Web", static g => g.SendBig(4)),
        new("Strike", static g => g.SendBig(5)),
        new("Bombs", static g => g.Send(5, 1, enemy => (enemy.isFireBomb, enemy.isDeadZone) = (true, true))),
        new("Aimed shot", static g => g.Send(3, 12)),
        new(
            "Dive",
            static g =>
                g.Send(3, 7, enemy => (enemy.isFast, enemy.rateTargetPlayer, enemy.loopFastAttack) = (true, 60, 0.5f))
        ),
        new("Teleport", static g => g.Send(3, 14, enemy => enemy.isTeleAttack = true)),
        new(
            "Jump",
            static g =>
                g.Send(5, 2, flight: fly => (fly.jumpToChar, fly.delayJump, fly.durationHit) = (true, 0.5f, 1.2f))
        ),
        new("Hunt", static g => g.Send(4, 10, flight: fly => (fly.moveToChar, fly.durationMoveToChar) = (true, 1.5f))),
        new(
            "Lunge",
            static g =>
                g.Send(
                    4,
                    13,
                    flight: fly =>
                        (fly.isSquidMove, fly.durationSquidMove, fly.durationBetweenSquidMove) = (true, 1.2f, 0.5f)
                )
        ),
        new("Round", static g => g.Send(4, 15, flight: fly => (fly.isMoveRound, fly.isLoopMoveAround) = (true, true))),
        new(
            "Tour",
            static g =>
                g.Send(3, 8, template: "EnemyGun", flight: fly => (fly.isTeleEnemy, fly.durationMoveTele) = (true, 1))
        ),
        new(
            "Last shots",
            static g =>
                g.Send(5, 19, enemy => (enemy.randomFireSpecial, enemy.maxRandomFire) = (0, 100))
                    .ForEach(static enemy => enemy.Invoke(enemy.Kill, 1.5f))
        ),
        new("Element trails", static g => g.SendTrails()),
        new(
            "Element clouds",
            static g =>
                g.Scatter(
                    5,
                    static at =>
                    {
                        MGEffectOneShot cloud = Pools.Spawn<MGEffectOneShot>(
                            "ElemDBomb_" + (ElementType)(1 + (int)MathF.Round(at.X / 1.2f + 2)),
                            at
                        );
                        cloud.Play();
                        return cloud.GameObject;
                    }
                )
        ),
        new("Bomb enemies", static g => g.Scatter(5, at => Pools.Spawn("EnemyBomb", at))),
        new("Rocks", static g => g.SendRocks()),
        new(
            "Falling laser",
            static g =>
                g.Scatter(
                    3,
                    at =>
                    {
                        BombLaser laser = Pools.Spawn<BombLaser>("BombLaser", at with { Y = 0 });
                        laser.StartBomb();
                        return laser.GameObject;
                    }
                )
        ),
        .. SpecialEnemy.All.SelectMany(static guest =>
            guest.Templates.Select(
                (template, i) =>
                    new Demo(
                        template,
                        gallery =>
                        {
                            GameManager.levelScene = i + 1;
                            gallery.sent.Add(guest.Spawn(null, 30));
                        }
                    )
            )
        ),
        .. HellGroups.Select(static group => new Demo(
            "Hell: " + group,
            gallery => gallery.sent.Add(Templates.Create("Hell/" + group))
        )),
        .. BattleTrap.All.Select(static trap => new Demo(trap.Type.ToString(), gallery => trap.Send(gallery))),
        .. Enumerable
            .Range(1, 10)
            .SelectMany(static drone =>
                (Demo[])
                    [
                        new(
                            $"Drone {drone}",
                            gallery => gallery.StartRoutine(new OpponentDroneAttack(drone, 2).Send(false, false))
                        ),
                        new(
                            $"Drone {drone} strong",
                            gallery => gallery.StartRoutine(new OpponentDroneAttack(drone, 4).Send(false, false))
                        ),
                    ]
            ),
        new("Mist", static gallery => gallery.sent.Add(Pools.Spawn("Attacks/Mist"))),
        .. SkinAttack.All.SelectMany(static attack => (Demo[])[DemoOf(attack, false), DemoOf(attack, true)]),
    ];

    /// <summary>Some attacks need enemies as targets.</summary>
    static Demo DemoOf(SkinAttack attack, bool isEvolved) =>
        new(
            $"Match: {attack.Name}{(isEvolved ? " evolved" : "")}",
            gallery =>
            {
                if (attack.Way == StrikeOrigin.OnEnemies)
                    gallery.Send(5, 3);
                gallery.Invoke(
                    () => gallery.StartRoutine(attack.Send(isEvolved, isUnrestricted: false)),
                    attack.Way == StrikeOrigin.OnEnemies ? 1.5f : 0
                );
            }
        );

    readonly List<GameObject> sent = [];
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
                Templates.Create(PlayerShip.Template, PlayerShip.StartPlace);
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

    public void Show(int act)
    {
        StopAllRoutines();
        foreach (
            GameObject thing in sent.Concat(GameManager.aliveEnemies.Select(static enemy => enemy.GameObject)).ToArray()
        )
        {
            if (thing is { IsDestroyed: false, ActiveSelf: true } && !Pools.Despawn(thing))
                thing.Destroy();
        }
        sent.Clear();
        PatternField.Clear();
        GameObject
            .FindAll<SkarvelBullet>()
            .ToList()
            .ForEach(static bullet => SkarvelObjectPool.ReleasePooledObject(bullet.GameObject));
        shown = (act + Demos.Length) % Demos.Length;
        title.Value = $"{shown + 1}/{Demos.Length}  {Demos[shown].Name}";
        Demos[shown].Show(this);
    }

    static IEnumerable<Vector2> Places(int count) =>
        Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * 1.2f, 3.5f));

    void Scatter(int count, Func<Vector2, GameObject> make)
    {
        sent.AddRange(Places(count).Select(make));
    }

    void SendBig(int kind) =>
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

    List<Enemy> Send(
        int count,
        int kind,
        Action<Enemy>? prepare = null,
        Action<EnemyFlyObject>? flight = null,
        string template = "EnemyNew"
    )
    {
        List<Enemy> enemies = [];
        foreach (Vector2 place in Places(count))
        {
            Enemy enemy = Pools.Spawn<Enemy>(template, new Vector2(8, 0));
            enemy.SetInfo(
                100,
                0,
                0,
                0,
                0.5f,
                4,
                true,
                false,
                true,
                2,
                false,
                1,
                false,
                kind,
                0,
                DropBonusEnemy.normal,
                false,
                100,
                0,
                false
            );
            enemy.StartNew(0, 0);
            prepare?.Invoke(enemy);
            Fly(enemy.eFly!, place, flight);
            enemies.Add(enemy);
            sent.Add(enemy.GameObject);
        }
        return enemies;
    }

    /// <summary>Flies the enemy in on a short path. <paramref name="flight"/> sets its movement after that.</summary>
    static void Fly(EnemyFly fly, Vector2 place, Action<EnemyFlyObject>? flight)
    {
        EnemyFlyObject way = new()
        {
            durationMove = 0.8f,
            timeDelayMoveSquid = 0.2f,
            delayStartMoveAround = 0.2f,
            delayNextMoveAround = 1,
        };
        flight?.Invoke(way);
        way.paths = way.isTeleEnemy ? [place, place with { Y = 0 }, -place] : [place with { Y = 8 }, place];
        fly.StartFly(way);
    }

    void SendTrails()
    {
        List<Enemy> enemies = Send(5, 14, flight: static fly => (fly.moveToChar, fly.durationMoveToChar) = (true, 2));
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
            rock.SetInfo(i % 3 + 1, 50, 1.5f, true, 0, 0, i == 4, i == 5);
            sent.Add(rock.GameObject);
        }
    }
}
