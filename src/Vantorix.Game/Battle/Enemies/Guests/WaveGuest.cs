namespace Vantorix.Game;

/// <summary>Somebody out of the ordinary who comes along with a wave and fights in a way of his own: "guest=egg" in its line.</summary>
/// <param name="Templates">One of them comes, by the level.</param>
/// <param name="Toughness">Its health, in enemies of the wave.</param>
/// <param name="Place">Where it stays when it has come down. Its lesson is read at 0,0.5, below all that flies.</param>
public sealed record WaveGuest(string Name, string[] Templates, float Toughness, Vector2 Place)
{
    const float Above = 8.5f, WayIn = 2, Lead = 1.5f;

    public static readonly IReadOnlyList<WaveGuest> All =
    [
        new("egg", ["HeroEnemyEgg"], 14, new(0, 1.6f)),
        new("eye", ["HeroEnemyEye"], 22, new(0, 2)),
        new("mouth", ["HeroEnemyMouth", "HeroEnemyMouth2", "HeroEnemyMouth3"], 20, new(0, 1.8f)),
        new("joker", ["HeroJoker"], 24, new(0, 1.8f)),
        new("wall", ["HeroTrapWall"], 9, new(0, -1)),
        new("mother", ["EnemyMother"], 17, new(0, 2.2f)),
        new("thrower", ["EnemyThrower"], 15, new(0, 2)),
        new("clutch", ["FallingEggs"], 2, new(0, 5)),
        new("pods", ["SeedPods"], 3.5f, new(0, 1.8f)),
        new("flail", ["EnemyFlail"], 17, new(0, 3)),
        new("sapper", ["EnemySapper"], 17, new(0, 2.4f)),
        new("comets", ["IceComets"], 4, new(0, 0)),
        new("watcher", ["EnemyWatcher"], 17, new(0, 2.6f)),
        new("twins", ["EnemyTwins"], 7, new(0, 2)),
        new("giant", ["EnemyGiant"], 8, new(0, 2)),
        new("mirror", ["EnemyMirror"], 11, new(0, 2.2f)),
        new("grub", ["EnemyGrub"], 9, new(0, 1.9f)),
    ];

    public static WaveGuest? Find(string name) => All.FirstOrDefault(guest => guest.Name == name);

    /// <summary>It stays as long as the wave, or until it is shot.</summary>
    public GameObject Come(Transform? wave, float health)
    {
        string template = Templates[Math.Max(0, GameManager.levelScene - 1) % Templates.Length];
        GameObject guest = Pools.Spawn(template, Place with { Y = Above }, parent: wave);
        foreach (Enemy part in guest.GetAllInChildren<Enemy>(inactive: true))
            part.SetHp(health * Toughness);
        if (guest.Get<NBossMove>() == null)
            guest.Transform.TweenPosition(Place, WayIn).Delay(Lead).Ease(Ease.OutCubic);
        Tween.Delay(Lead + WayIn, () => FirstTimeHint.Show("KnowsGuest_" + Name, "guest_" + Name), guest);
        return guest;
    }
}
