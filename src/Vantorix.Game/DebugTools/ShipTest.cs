using System.Numerics;

namespace Vantorix.Game;

/// <summary>A battle with only the ship and some targets, for testing weapons and controls.</summary>
static class ShipTest
{
    /// <summary>Number of skins of a ship, including its usual look.</summary>
    internal const int SkinCount = 7;

    public static void Register()
    {
        Scenes.Register("ShipTest", Build);
        Scenes.Register("ShipGallery", BuildGallery);
    }

    /// <summary>Shows each ship twice, once normal and once evolved, in different skins.</summary>
    static void BuildGallery()
    {
        for (int i = 0; i < GameNumbers.MAX_SHIP * 2; i++)
        {
            int ship = i / 2;
            int skinNumber = i * 3 % SkinCount;
            Vector2 position = new(-2.7f + i % 4 * 1.8f, 5.3f - i / 4 * 1.75f);
            MGShipSkin skin = Templates
                .Create($"{MGShipSkinController.SKIN_PATH}{ship + 1}/{skinNumber}", position)
                .Get<MGShipSkin>()!;
            skin.shipIndex = ship;
            if (i % 2 == 1)
                skin.ActivateEvolve();
        }
    }

    static void Build()
    {
        GameManager battle = new GameObject("Battle").Add<GameManager>();
        battle.Mode = BattleMode.Campaign;
        battle.Enabled = battle.GameObject.Add<UIGameplay>().Enabled = false;
        GameManager.state = GameManager.State.Playing;
        GameObject stars = new("Stars");
        stars.Transform.Position = new Vector2(0, 7);
        ImpactTemplates.AddParticles(stars, "TestStars", playNow: true, layer: "Background");
        Templates.Create(PlayerShip.Template, PlayerShip.StartPosition);
        new GameObject("Targets").Add<ShipTestTarget>();
        new GameObject("Keys").Add<ShipTestKeys>();
    }
}

/// <summary>
/// Enemies that never die: one moves from side to side in the middle, two stay at the sides. Measures the damage per
/// second over a full movement.
/// </summary>
sealed class ShipTestTarget : Component
{
    const int Health = 1_000_000;
    const float SwaySeconds = 4.5f;

    static readonly Vector2[] Places = [new(0, 4), new(-2.6f, 2.6f), new(2.6f, 2.6f)];

    readonly List<Enemy> enemies = [];
    double measuringSince;

    public float DamagePerSecond { get; private set; }

    protected override void Start()
    {
        foreach (Vector2 place in Places)
        {
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", place);
            enemy.SetInfo(new() { hp = Health, typeEnemy = 3 + 2 * enemies.Count });
            enemy.StartNew(0, 0);
            enemies.Add(enemy);
        }
    }

    protected override void Update()
    {
        enemies[0].Transform.Position =
            Places[0] + new Vector2(1.6f * MathF.Sin((float)Time.Now * MathF.Tau / SwaySeconds), 0);
        if (Time.Now - measuringSince < SwaySeconds)
            return;
        measuringSince = Time.Now;
        DamagePerSecond = enemies.Sum(static e => Health - e.health) / SwaySeconds;
        enemies.ForEach(static e => e.health = Health);
    }
}

/// <summary>Keyboard controls. Scripts call the same methods, for example with "call ShipTestKeys.Power 8".</summary>
sealed class ShipTestKeys : Component
{
    static readonly (Key Key, Action<ShipTestKeys> Action)[] Keys =
    [
        (Key.Q, static keys => keys.Power(PlayerController.Instance.levelBull - 1)),
        (Key.E, static keys => keys.Power(PlayerController.Instance.levelBull + 1)),
        (Key.Z, static keys => keys.Ship(Player.Instance.GetTypeShip())),
        (Key.C, static keys => keys.Ship(Player.Instance.GetTypeShip() + 2)),
        (Key.V, static keys => keys.Skin(PlayerController.Instance.GetCurrentShipSkin() + 1)),
        (Key.W, static keys => keys.Wing(ItemManager.indexSuperWing % GameNumbers.MAX_WING + 1)),
        (Key.F, static keys => keys.Super()),
        (Key.R, static keys => keys.Evolve(3)),
        (Key.G, static keys => keys.Drone(keys.lastDrone % GameNumbers.MAX_DRONE + 1)),
        (Key.H, static keys => keys.DronePower((keys.dronePower + 2) % 12)),
        (Key.J, static keys => keys.DroneSkin((ItemManager.indexSkinDrone[0] + 1) % 5)),
        (Key.B, static keys => keys.SupportGun()),
        (Key.K, static keys => keys.Kill()),
        (Key.L, static keys => keys.Revive()),
    ];

    int lastDrone;
    int dronePower;

    protected override void Update()
    {
        foreach ((Key key, Action<ShipTestKeys> action) in Keys)
        {
            if (Input.KeyDown(key))
                action(this);
        }
    }

    public void Power(int level)
    {
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = Math.Clamp(level, 0, PlayerController.MaxPower);
    }

    /// <summary>Changes to the ship with this number. The numbers wrap around.</summary>
    public void Ship(int number) =>
        Player.Instance.ChangePlayer((number - 1 + GameNumbers.MAX_SHIP) % GameNumbers.MAX_SHIP);

    public void Skin(int index) => Player.Instance.SetShipSkin(index % ShipTest.SkinCount);

    public void Wing(int number) => ItemManager.indexSuperWing = number;

    public void Super() => Player.Instance.SuperPower(0);

    public void Evolve(int level)
    {
        Player ship = Player.Instance;
        ItemManager.evolveLevel[ship.GetTypeShip()] = level;
        ship.ActivateEvolve(true);
    }

    /// <summary>Adds a drone as if its pickup had been collected.</summary>
    public void Drone(int number)
    {
        lastDrone = number;
        BonusMiniController.ShowDrone(number - 1);
        DronePower(dronePower);
    }

    /// <summary>Sets the power of all current and later drones.</summary>
    public void DronePower(int level)
    {
        dronePower = level;
        foreach (MiniShipController drone in GameObject.FindAll<MiniShipController>())
        {
            drone.HoldFire();
            drone.levelPower = level;
            drone.CheckState();
        }
    }

    public void DroneSkin(int skin)
    {
        Array.Fill(ItemManager.indexSkinDrone, skin);
        foreach (MiniShipController drone in GameObject.FindAll<MiniShipController>())
            drone.ApplySkin(skin);
    }

    /// <summary>Drops a support gun directly above the ship.</summary>
    public void SupportGun() => Templates.Create("SupportGun", new Vector2(Player.Instance.Transform.Position.X, 4));

    public void Debuff(PlayerDebuff kind) => PlayerController.Instance.ApplyDebuff(kind, 5, canStack: true);

    public void Shield(int ship)
    {
        if (ship == 8)
            Player.Instance.ActivateShield(5, true);
        else if (ship == 12)
            Player.Instance.ActivateShield12(5, true);
        else
            Player.Instance.ActivateShieldHawkWing();
    }

    public void Heat(float temperature) => Player.Instance.temperature = temperature;

    public void Kill() => Player.Instance.Die(true);

    public void Revive()
    {
        if (!Player.Instance.isDead)
            return;
        GameManager.state = GameManager.State.Playing;
        Player.Instance.GameObject.SetActive(true);
        Player.Instance.Revive();
    }
}
