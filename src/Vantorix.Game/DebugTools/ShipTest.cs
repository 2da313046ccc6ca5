using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Two scenes for looking at ships. --scene ShipTest is a battle with only the ship and some targets, in which
/// <see cref="ShipTestKeys"/> change the ship. --scene ShipGallery shows all ships.
/// </summary>
static class ShipTest
{
    public static void Register()
    {
        Scenes.Register("ShipTest", BuildBattle);
        Scenes.Register("ShipGallery", BuildGallery);
    }

    /// <summary>Shows each ship twice, once normal and once evolved, in different skins.</summary>
    static void BuildGallery()
    {
        for (int i = 0; i < GameNumbers.ShipCount * 2; i++)
        {
            int ship = i / 2 + 1;
            int skinNumber = i * 3 % ShipSkinController.SkinCount;
            Vector2 position = new(-2.7f + i % 4 * 1.8f, 5.3f - i / 4 * 1.75f);
            ShipSkin skin = Templates
                .Create($"{ShipSkinController.SkinTemplateFolder}{ship}/{skinNumber}", position)
                .Get<ShipSkin>()!;
            skin.Ship = ship;
            if (i % 2 == 1)
                skin.StartEvolving();
        }
    }

    static void BuildBattle()
    {
        // The ship needs a battle to exist, but this one does not run.
        BattleManager battle = new GameObject("Battle").Add<BattleManager>();
        battle.Mode = BattleMode.Campaign;
        battle.GameObject.Add<BattleScreen>().Enabled = false;
        battle.Enabled = false;
        BattleManager.State = BattleState.Playing;
        GameObject stars = new("Stars");
        stars.Transform.Position = new Vector2(0, 7);
        EffectParts.AddParticles(stars, "TestStars", playNow: true, layer: "Background");
        Templates.Create(PlayerShipTemplate.Name, PlayerShipTemplate.StartPosition);
        new GameObject("Targets").Add<ShipTestTargets>();
        new GameObject("Keys").Add<ShipTestKeys>();
    }
}

/// <summary>
/// Enemies that never die: one moves from side to side in the middle, two stay at the sides. Measures the damage per
/// second over a full movement.
/// </summary>
sealed class ShipTestTargets : Component
{
    const int Health = 1_000_000;
    const float SwaySeconds = 4.5f;
    const float SwayWidth = 1.6f;

    static readonly Vector2[] TargetPlaces = [new(0, 4), new(-2.6f, 2.6f), new(2.6f, 2.6f)];

    readonly List<Enemy> enemies = [];
    double measurementStartTime;

    public float DamagePerSecond { get; private set; }

    protected override void Start()
    {
        foreach (Vector2 place in TargetPlaces)
        {
            Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", place);
            enemy.ApplyWaveData(new() { Health = Health, Kind = 3 + 2 * enemies.Count });
            enemy.StartInWave();
            enemies.Add(enemy);
        }
    }

    protected override void Update()
    {
        float sway = SwayWidth * MathF.Sin((float)Time.Now * MathF.Tau / SwaySeconds);
        enemies[0].Transform.Position = TargetPlaces[0] + new Vector2(sway, 0);
        if (Time.Now - measurementStartTime < SwaySeconds)
            return;
        measurementStartTime = Time.Now;
        DamagePerSecond = enemies.Sum(static enemy => Health - enemy.Health) / SwaySeconds;
        enemies.ForEach(static enemy => enemy.SetHealth(Health));
    }
}

/// <summary>
/// Changes the ship when a key is pressed. Scripts call the same methods, for example with "call ShipTestKeys.SetPower
/// 8".
/// </summary>
sealed class ShipTestKeys : Component
{
    const int HighestEvolveStage = 3;
    const int DroneSkinCount = 5;

    /// <summary>What each key does. After the last ship, skin, wings or drone, the first one follows.</summary>
    static readonly (Key Key, Action<ShipTestKeys> Action)[] Keys =
    [
        (Key.Q, static keys => keys.SetPower(PlayerController.Instance.Power.Level - 1)),
        (Key.E, static keys => keys.SetPower(PlayerController.Instance.Power.Level + 1)),
        (Key.Z, static keys => keys.ChangeShip(ShipNumber == 1 ? GameNumbers.ShipCount : ShipNumber - 1)),
        (Key.C, static keys => keys.ChangeShip(ShipNumber % GameNumbers.ShipCount + 1)),
        (
            Key.V,
            static keys =>
                keys.ChangeSkin((PlayerController.Instance.GetCurrentShipSkin() + 1) % ShipSkinController.SkinCount)
        ),
        (Key.W, static keys => keys.ChangeWings(BattleEquipment.Wing % GameNumbers.WingCount + 1)),
        (Key.F, static keys => keys.StartSuperMode()),
        (Key.R, static keys => keys.Evolve(HighestEvolveStage)),
        (Key.G, static keys => keys.AddDrone(keys.lastDrone % GameNumbers.DroneCount + 1)),
        (Key.H, static keys => keys.SetDronePower((keys.dronePower + 2) % 12)),
        (Key.J, static keys => keys.SetDroneSkin((DroneController.GetSkin(1) + 1) % DroneSkinCount)),
        (Key.B, static keys => keys.DropSupportGun()),
        (Key.K, static keys => keys.DestroyShip()),
        (Key.L, static keys => keys.ReviveShip()),
    ];

    static int ShipNumber => PlayerShip.Instance.GetCurrentShipNumber();

    int lastDrone;
    int dronePower;

    protected override void Update()
    {
        foreach ((Key key, Action<ShipTestKeys> action) in Keys)
        {
            if (Input.WasKeyPressed(key))
                action(this);
        }
    }

    public void SetPower(int level)
    {
        PlayerController ship = PlayerController.Instance;
        ship.Power.Level = ship.Power.CollectedLevel = Math.Clamp(level, 0, WeaponPower.MaxLevel);
    }

    public void ChangeShip(int number) => PlayerShip.Instance.ChangeShip(number);

    public void ChangeSkin(int index) => PlayerShip.Instance.ChangeSkin(index);

    public void ChangeWings(int number) => BattleEquipment.Wing = number;

    public void StartSuperMode() => PlayerController.Instance.SuperMode.Start(0);

    /// <summary>Evolves the ship as if it had reached this stage in the hangar.</summary>
    public void Evolve(int stage)
    {
        PlayerShip ship = PlayerShip.Instance;
        BattleEquipment.EvolveStages[ship.GetCurrentShipNumber()] = stage;
        ship.Evolution.Start(forced: true);
    }

    /// <summary>Adds a drone as if its pickup had been collected.</summary>
    public void AddDrone(int number)
    {
        lastDrone = number;
        DronePickup.AddDroneBesideShip(number);
        SetDronePower(dronePower);
    }

    /// <summary>Sets the power of all current and later drones.</summary>
    public void SetDronePower(int level)
    {
        dronePower = level;
        foreach (DroneController drone in GameObject.FindAll<DroneController>())
        {
            drone.Weapon.HoldFire();
            drone.PowerLevel = level;
            drone.Weapon.UpdateStrength();
        }
    }

    public void SetDroneSkin(int skin)
    {
        Array.Fill(BattleEquipment.DroneSkins, skin);
        foreach (DroneController drone in GameObject.FindAll<DroneController>())
            drone.ApplySkin(skin);
    }

    /// <summary>Drops a support gun directly above the ship.</summary>
    public void DropSupportGun() =>
        Templates.Create("SupportGun", new Vector2(PlayerShip.Instance.Transform.Position.X, 4));

    public void ApplyDebuff(PlayerDebuff kind) => PlayerController.Instance.Debuffs.Apply(kind, 5);

    /// <summary>Activates the shield of ship 8 or 12, or with any other number that of the hawk wings.</summary>
    public void ActivateShield(int ship)
    {
        if (ship == 8)
            PlayerShip.Instance.Shields.ActivateShip8Shield(5, forced: true);
        else if (ship == 12)
            PlayerShip.Instance.Shields.ActivateShip12Shield(5, forced: true);
        else
            PlayerShip.Instance.HawkShield.Start();
    }

    public void SetTemperature(float temperature) => PlayerShip.Instance.Temperature.Value = temperature;

    public void DestroyShip() => PlayerShip.Instance.Die(forced: true);

    public void ReviveShip()
    {
        if (!PlayerShip.Instance.IsDead)
            return;
        BattleManager.State = BattleState.Playing;
        PlayerShip.Instance.GameObject.SetActive(true);
        PlayerShip.Instance.Revive();
    }
}
