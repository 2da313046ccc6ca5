/*
 * Plays one demo at a time from Demos and clears the field between them. Register builds a scene
 * with a battle that is switched off, the player's ship and this component; Start sets the battle
 * state, creates the texts and shows the first demo. After that, Update turns arrow keys into
 * calls of Show, which removes what the last demo left and runs the next. The Send, Spawn and Play
 * helpers put their objects into spawnedObjects, because Show relies on that list for whatever is
 * not in Battlefield.Enemies.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows all movements and special attacks of wave enemies, and all hazards, against a ship that cannot die. The left
/// and right arrow keys switch between them.
/// </summary>
public sealed partial class EnemyAttackGallery : Component
{
    /// <summary>The distance between two enemies that stand side by side.</summary>
    const float PlaceWidth = 1.2f;

    /// <summary>
    /// What the helpers spawned for the current demo. A new helper must add its objects here too,
    /// or rocks and effects, for example, would remain when the next demo starts.
    /// </summary>
    readonly List<GameObject> spawnedObjects = [];
    Text titleText = null!;
    Text numbersText = null!;
    /// <summary>
    /// Index into Demos. Show wraps it, so the arrow keys can pass a value one beyond either end.
    /// </summary>
    int shownIndex;

    public static void Register() =>
        Scenes.Register(
            nameof(EnemyAttackGallery),
            static () =>
            {
                // The battle objects are created but disabled, so they are there for enemies to
                // use while no campaign level runs over the demos.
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
        // The disabled battle does not start by itself, so the state is set by hand before the
        // first demo spawns anything.
        BattleManager.State = BattleState.Playing;
        PlayerShip.Instance.CanDie = false;
        (titleText, numbersText) = GalleryText.Create();
        // Comes last because Show writes to titleText, which is null until the line above has run.
        Show(0);
    }

    protected override void Update()
    {
        // Set again in each update, so that the ban holds even if other code lifts it in between.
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
        // Routines stop before the field is cleared. Otherwise one from the previous demo could
        // still spawn objects into the next.
        StopAllRoutines();
        // Copied to an array, because removing enemies may change Battlefield.Enemies during the
        // loop. Enemies from SendEnemies can be in both sources and so appear twice here.
        GameObject[] leftovers = [.. spawnedObjects, .. Battlefield.Enemies.Select(static enemy => enemy.GameObject)];
        foreach (GameObject leftover in leftovers)
        {
            // Skips objects that are already destroyed or inactive, such as pooled ones that have
            // been returned. Despawn gives false when the pool does not take the object, and only
            // then is it destroyed.
            if (leftover is { IsDestroyed: false, IsActiveSelf: true } && !Pools.Despawn(leftover))
                leftover.Destroy();
        }
        spawnedObjects.Clear();
        PatternField.Clear();
        // The bullets found are copied first, so that releasing them cannot disturb the search.
        foreach (BulletObject bullet in GameObject.FindAll<BulletObject>().ToArray())
            PatternPool.Release(bullet.GameObject);
        // Adding the length keeps the remainder from being negative. With 10 demos, -1 gives 9 and
        // 10 gives 0.
        shownIndex = (index + Demos.Length) % Demos.Length;
        titleText.Value = $"{shownIndex + 1}/{Demos.Length}  {Demos[shownIndex].Name}";
        Demos[shownIndex].Show(this);
    }

    /// <summary>Returns positions side by side in the upper half of the field.</summary>
    static IEnumerable<Vector2> GetRowPositions(int count) =>
        Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * PlaceWidth, 3.5f));

    /// <summary>
    /// Calls spawn once for each place, from left to right, and keeps the results for the next
    /// cleanup. A count of 3 gives x = -1.2, 0 and 1.2, all at y = 3.5.
    /// </summary>
    void SpawnInRow(int count, Func<Vector2, GameObject> spawn) =>
        spawnedObjects.AddRange(GetRowPositions(count).Select(spawn));

    /// <summary>Shows the cloud of each element side by side.</summary>
    void PlayElementClouds()
    {
        ElementType[] elements =
        [
            .. Enum.GetValues<ElementType>().Where(static element => element != ElementType.None),
        ];
        // The row is made as long as the element list, so Zip drops neither an element nor a
        // place.
        foreach ((ElementType element, Vector2 position) in elements.Zip(GetRowPositions(elements.Length)))
        {
            OneShotEffect cloud = Pools.Spawn<OneShotEffect>(EnemyEffects.GetBlastTemplate(element), position);
            cloud.Play();
            spawnedObjects.Add(cloud.GameObject);
        }
    }

    void SendBigEnemies(LargeAttackKind kind) =>
        SendEnemies(
            count: 2,
            look: 9,
            enemy =>
            {
                // LargeAttack must exist on the template that SendEnemies uses by default; the
                // exclamation mark only silences the compiler.
                LargeEnemyAttack attack = enemy.LargeAttack!;
                attack.IsLargeEnemy = true;
                attack.Attack = kind;
                attack.Mark.SetActive(true);
            }
        );

    /// <summary>Spawns enemies that fly to places side by side.</summary>
    /// <param name="look">The number of their sprite. <see cref="EnemyGallery"/> shows them all.</param>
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
            // Starts at the side, at x = 8. FlyIn then gives the enemy the path to its place.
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
            // Runs after the wave data and StartInWave, so neither can overwrite what the callback
            // sets. It runs before FlyIn, so the enemy is set up by the time its flight starts.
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
        // Must come before the entry points are chosen, because the callback may set IsTeleporter.
        setUpFlight?.Invoke(flight);
        // For the place (1.2, 3.5), a teleporter gets the points (1.2, 3.5), (1.2, 0) and (-1.2,
        // -3.5). Other enemies come straight down from (1.2, 8) to (1.2, 3.5).
        flight.EntryPoints = flight.IsTeleporter
            ? [place, place with { Y = 0 }, -place]
            : [place with { Y = 8 }, place];
        fly.StartFlight(flight);
    }

    /// <summary>Sends enemies that fire a last shot when they die, and kills them soon after.</summary>
    void SendLastShots()
    {
        // The shots are armed during the setup. The entry takes 0.8 seconds and the kill comes
        // after 1.5, so the enemies die at their places and not on the way.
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
            // Enemies come from a pool and may still have a trail from an earlier demo, so an
            // existing one is used again.
            ElementalTrail trail = enemies[i].GetOrAdd<ElementalTrail>();
            // The five enemies get the element values 1 to 5; the value 0 is left out.
            trail.Show((ElementType)(i + 1));
        }
    }

    void SendRocks()
    {
        for (int i = 0; i < 6; i++)
        {
            // The rocks stand at x = -3 to 3 and alternate between y = 6.5 and 7.5. Their sizes
            // run 1, 2, 3, 1, 2, 3; the fifth is iron and the sixth explosive.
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
