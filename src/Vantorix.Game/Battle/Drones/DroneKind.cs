namespace Vantorix.Game;

/// <summary>
/// A kind of drone, with everything that only this one has. To add a drone, add it at the end of <see cref="All"/>.
/// </summary>
/// <param name="Stars">Its quality, shown as stars beside its name.</param>
/// <param name="LightColor">The colour of the light around it, without a skin.</param>
/// <param name="GoldPrice">What it costs in gold, besides its tickets.</param>
/// <param name="UpgradePrices">
/// By level, in pieces of the drone. The player can also pay with the same number of tickets and some gold for each.
/// </param>
/// <param name="SkinUpgradePrices">
/// By level, in tickets. Each ticket also costs some gold. All skins of the drone have the same prices.
/// </param>
/// <param name="SkinDamagePercents">Damage bonus in percent at skin level 10, by skin.</param>
/// <param name="Shot">Drones with beams or bombs do not have any. The hangar then shows bolts.</param>
/// <param name="EngineY">The vertical position of its engine.</param>
/// <param name="ActsOncePerFlight">
/// Whether it does something only once before it leaves. While it is there, it does not drop again. On trial, it leaves
/// and comes back.
/// </param>
public sealed record DroneKind(
    Func<DroneController, DroneWeapon> CreateWeapon,
    int Stars,
    string LightColor,
    int GoldPrice,
    int[] UpgradePrices,
    int[] SkinUpgradePrices,
    int[] SkinDamagePercents,
    DroneShot? Shot = null,
    float EngineY = -0.2f,
    bool ActsOncePerFlight = false
)
{
    // The numbers of drones that have their own objects in battle.
    public const int Winged = 7;
    public const int Bomber = 9;
    public const int Striker = 10;

    /// <summary>In the order of their numbers, which count from 1 and are stored.</summary>
    public static readonly DroneKind[] All =
    [
        new(
            static drone => new GunnerDroneWeapon(drone),
            Stars: 1,
            LightColor: "#5FF0FF",
            GoldPrice: 2000,
            UpgradePrices: [2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4],
            SkinUpgradePrices: [2, 2, 2, 2, 3, 3, 3, 3, 4, 4, 5, 5, 5],
            SkinDamagePercents: [100, 50, 130, 40]
        ),
        new(
            static drone => new SpreaderDroneWeapon(drone),
            Stars: 2,
            LightColor: "#FFB347",
            GoldPrice: 5000,
            UpgradePrices: [3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4, 5, 5, 5, 5],
            SkinUpgradePrices: [3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6, 6, 6],
            SkinDamagePercents: [100, 50, 130, 40],
            Shot: new("bullets/twin-1", ShotColor.Green),
            EngineY: -0.17f
        ),
        new(
            static drone => new LauncherDroneWeapon(drone),
            Stars: 3,
            LightColor: "#7DFFE6",
            GoldPrice: 10000,
            UpgradePrices: [3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 6, 6, 6, 6],
            SkinUpgradePrices: [4, 4, 4, 5, 5, 6, 6, 7, 7, 8, 8, 8, 9],
            SkinDamagePercents: [90, 45, 110, 35],
            Shot: new("bullets/missile-1", ShotColor.Cyan)
        ),
        new(
            static drone => new LaserDroneWeapon(drone),
            Stars: 3,
            LightColor: "#B48CFF",
            GoldPrice: 17000,
            UpgradePrices: [4, 4, 4, 5, 5, 5, 5, 6, 6, 6, 6, 7, 7, 7, 7],
            SkinUpgradePrices: [5, 6, 6, 7, 7, 8, 8, 9, 9, 10, 10, 10, 11],
            SkinDamagePercents: [90, 45, 110, 35]
        ),
        new(
            static drone => new ThunderDroneWeapon(drone),
            Stars: 4,
            LightColor: "#8CB4FF",
            GoldPrice: 26000,
            UpgradePrices: [4, 5, 5, 5, 6, 6, 7, 7, 7, 8, 8, 8, 9, 9, 9],
            SkinUpgradePrices: [6, 7, 8, 8, 9, 10, 11, 11, 12, 13, 13, 13, 14],
            SkinDamagePercents: [80, 40, 100, 30]
        ),
        new(
            static drone => new FrostDroneWeapon(drone),
            Stars: 4,
            LightColor: "#A8F4FF",
            GoldPrice: 37000,
            UpgradePrices: [5, 5, 6, 6, 7, 7, 8, 8, 9, 9, 9, 9, 10, 10, 10],
            SkinUpgradePrices: [7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 16, 17, 17],
            SkinDamagePercents: [80, 40, 100, 30],
            Shot: new("bullets/arrow-1", ShotColor.Violet)
        ),
        new(
            static drone => new WingedDroneWeapon(drone),
            Stars: 5,
            LightColor: "#C8FF8A",
            GoldPrice: 50000,
            UpgradePrices: [5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15, 15],
            SkinUpgradePrices: [8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 28, 28],
            SkinDamagePercents: [70, 35, 85, 25],
            Shot: new("bullets/orb-3", ShotColor.Teal),
            ActsOncePerFlight: true
        ),
        new(
            static drone => new SelfDestructorDroneWeapon(drone),
            Stars: 5,
            LightColor: "#FF8CF4",
            GoldPrice: 70000,
            UpgradePrices: [6, 7, 9, 10, 12, 13, 15, 16, 18, 19, 20, 20, 20, 20, 20],
            SkinUpgradePrices: [9, 12, 15, 18, 21, 24, 27, 30, 33, 36, 38, 38, 38],
            SkinDamagePercents: [70, 35, 85, 25],
            ActsOncePerFlight: true
        ),
        new(
            static drone => new BomberDroneWeapon(drone),
            Stars: 6,
            LightColor: "#FFD27A",
            GoldPrice: 100000,
            UpgradePrices: [6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 25, 25, 25, 25, 25],
            SkinUpgradePrices: [10, 14, 18, 22, 26, 30, 34, 38, 42, 46, 50, 50, 50],
            SkinDamagePercents: [60, 30, 75, 20]
        ),
        new(
            static drone => new StrikerDroneWeapon(drone),
            Stars: 6,
            LightColor: "#7DE8FF",
            GoldPrice: 150000,
            UpgradePrices: [7, 9, 12, 14, 17, 19, 22, 24, 27, 29, 30, 30, 30, 30, 30],
            SkinUpgradePrices: [11, 16, 21, 26, 31, 36, 41, 46, 51, 56, 60, 60, 60],
            SkinDamagePercents: [50, 25, 65, 15]
        ),
    ];

    public static DroneKind Of(int drone) => All[drone - 1];
}
