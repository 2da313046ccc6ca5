using System.Numerics;

namespace Vantorix.Game;

/// <summary>A battle with only the ship and some targets, for testing weapons and controls.</summary>
static class ShipTest
{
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
            Vector2 at = new(-2.7f + i % 4 * 1.8f, 5.3f - i / 4 * 1.75f);
            MGShipSkin look = Templates
                .Create($"{MGShipSkinController.SKIN_PATH}{i / 2 + 1}/{i * 3 % 7}", at)
                .Get<MGShipSkin>()!;
            look.shipIndex = i / 2;
            if (i % 2 == 1)
                look.ActivateEvolve();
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
        ImpactTemplates.Particles(stars, "TestStars", playNow: true, layer: "Background");
        Templates.Create(PlayerShip.Template, PlayerShip.StartPlace);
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
    double since;

    public float DamagePerSecond { get; private set; }

    protected override void Start()
    {
        foreach (Vector2 place in Places)
        {
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", place);
            enemy.SetInfo(
                Health,
                0,
                0,
                0,
                0,
                4,
                false,
                false,
                false,
                1,
                false,
                1,
                false,
                3 + 2 * enemies.Count,
                0,
                DropBonusEnemy.normal,
                false,
                0,
                0,
                false
            );
            enemy.StartNew(0, 0);
            enemies.Add(enemy);
        }
    }

    protected override void Update()
    {
        enemies[0].Transform.Position =
            Places[0] + new Vector2(1.6f * MathF.Sin((float)Time.Now * MathF.Tau / SwaySeconds), 0);
        if (Time.Now - since < SwaySeconds)
            return;
        since = Time.Now;
        DamagePerSecond = enemies.Sum(static e => Health - e.health) / SwaySeconds;
        enemies.ForEach(static e => e.health = Health);
    }
}

/// <summary>Keyboard controls. Scripts call the same methods, for example with "call ShipTestKeys.Power 8".</summary>
sealed class ShipTestKeys : Component
{
    static readonly (Key Key, Action<ShipTestKeys> Does)[] Keys =
    [
        (Key.Q, static t => t.Power(PlayerController.Instance.levelBull - 1)),
        (Key.E, static t => t.Power(PlayerController.Instance.levelBull + 1)),
        (Key.Z, static t => t.Ship(Player.Instance.GetTypeShip())),
        (Key.C, static t => t.Ship(Player.Instance.GetTypeShip() + 2)),
        (Key.V, static t => t.Skin(PlayerController.Instance.GetCurrentShipSkin() + 1)),
        (Key.W, static t => t.Wing(ItemManager.indexSuperWing % GameNumbers.MAX_WING + 1)),
        (Key.F, static t => t.Super()),
        (Key.R, static t => t.Evolve(3)),
        (Key.G, static t => t.Drone(t.lastDrone % GameNumbers.MAX_DRONE + 1)),
        (Key.H, static t => t.DronePower((t.dronePower + 2) % 12)),
        (Key.J, static t => t.DroneSkin((ItemManager.indexSkinDrone[0] + 1) % 5)),
        (Key.B, static t => t.SupportGun()),
        (Key.K, static t => t.Kill()),
        (Key.L, static t => t.Revive()),
    ];

    int lastDrone,
        dronePower;

    protected override void Update()
    {
        foreach ((Key key, Action<ShipTestKeys> does) in Keys)
        {
            if (Input.KeyDown(key))
                does(this);
        }
    }

    public void Power(int level)
    {
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = Math.Clamp(level, 0, 15);
    }

    public void Ship(int number) => Player.Instance.ChangePlayer((number + 13) % 14);

    public void Skin(int index) => Player.Instance.SetShipSkin(index % 7);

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

    public void Heat(float to) => Player.Instance.temperature = to;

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
