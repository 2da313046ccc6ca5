namespace Vantorix.Game;

/// <summary>
/// A special enemy that joins a wave and fights in its own way; "guest=egg" in the wave's line asks for it.
/// </summary>
/// <param name="Templates">Variants, of which the level selects one.</param>
/// <param name="Toughness">Health, as a multiple of that of the wave's enemies.</param>
/// <param name="Place">
/// Where it stays after its entry. Its first-time hint appears at 0,0.5, behind everything that flies.
/// </param>
public sealed record SpecialEnemy(string Name, string[] Templates, float Toughness, Vector2 Place)
{
    const float StartY = 8.5f;
    const float EntrySeconds = 2;
    const float EntryDelay = 1.5f;

    /// <summary>Each with its name in the data of waves, its templates, its toughness and its place.</summary>
    public static readonly IReadOnlyList<SpecialEnemy> All =
    [
        new("egg", ["Enemies/Egg"], 14, new(0, 1.6f)),
        new("eye", ["Enemies/Eye"], 22, new(0, 2)),
        new("mouth", ["Enemies/Mouth", "Enemies/Mouth2", "Enemies/Mouth3"], 20, new(0, 1.8f)),
        new("joker", ["Enemies/Joker"], 24, new(0, 1.8f)),
        new("wall", ["Enemies/LightningWall"], 9, new(0, -1)),
        new("mother", ["Enemies/MotherShip"], 17, new(0, 2.2f)),
        new("thrower", ["Enemies/Thrower"], 15, new(0, 2)),
        new("clutch", ["Enemies/FallingEggs"], 2, new(0, 5)),
        new("pods", ["Enemies/SeedPods"], 3.5f, new(0, 1.8f)),
        new("flail", ["Enemies/Flail"], 17, new(0, 3)),
        new("sapper", ["Enemies/Sapper"], 17, new(0, 2.4f)),
        new("comets", ["Enemies/IceComets"], 4, new(0, 0)),
        new("watcher", ["Enemies/Watcher"], 17, new(0, 2.6f)),
        new("twins", ["Enemies/Twins"], 7, new(0, 2)),
        new("giant", ["Enemies/Giant"], 8, new(0, 2)),
        new("mirror", ["Enemies/Mirror"], 11, new(0, 2.2f)),
        new("grub", ["Enemies/Grub"], 9, new(0, 1.9f)),
    ];

    public static SpecialEnemy? Find(string name) => All.FirstOrDefault(guest => guest.Name == name);

    /// <summary>Spawns it below the wave, so that it leaves with the wave unless it is shot first.</summary>
    public GameObject Spawn(Transform? wave, float health)
    {
        string template = Templates[(ReinforcementSender.SourceWave.Level - 1) % Templates.Length];
        GameObject guest = Pools.Spawn(template, Place with { Y = StartY }, parent: wave);
        foreach (Enemy part in guest.GetAllInChildren<Enemy>(inactive: true))
            part.SetFullHealth(health * Toughness);
        if (guest.Get<BigEnemyMover>() == null)
            guest.Transform.TweenPosition(Place, EntrySeconds).Delay(EntryDelay).Ease(Ease.OutCubic);
        Tween.Delay(
            EntryDelay + EntrySeconds,
            () => FirstTimeHint.Show("KnowsGuest_" + Name, "special_enemy_" + Name),
            guest
        );
        return guest;
    }
}
