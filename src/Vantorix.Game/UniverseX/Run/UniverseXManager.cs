namespace Vantorix.Game;

/// <summary>
/// Manages the roguelite mode: its hub, its seasons, and the player's results in each chapter. There is one instance
/// for the whole process. Everything that lasts is in the player's save.
/// </summary>
public sealed partial class UniverseXManager : Component
{
    static UniverseXManager? instance;

    public readonly UniverseXWeapons Weapons;

    public readonly UniverseXRunState Run;

    public readonly UniverseXEnemyRules Enemies = new();

    static UniverseXManager() => World.OnReset(static () => instance = null);

    public UniverseXManager()
    {
        Weapons = new(this);
        Run = new(this);
    }

    public static UniverseXManager Instance =>
        instance.Exists() ? instance : instance = SingletonObjects.CreatePersistent<UniverseXManager>("UniverseX");

    public UniverseXStats Stats { get; private set; } = null!;

    /// <summary>In the order of the map.</summary>
    public UniverseXChapter[] Chapters { get; private set; } = [];

    /// <summary>The tab that the hub shows when it opens. It then becomes the map again.</summary>
    public int TabToOpen { get; set; }

    protected override void Wake()
    {
        Stats = Assets.LoadShared<UniverseXStats>("UniverseX/Stats")!;
        Chapters =
        [
            .. Enumerable
                .Range(1, ChapterCount)
                .Select(static number => Assets.LoadCopy<UniverseXChapter>($"UniverseX/Chapters/{number}")!),
        ];
        for (int i = 0; i < ChapterCount; i++)
            Chapters[i].Number = i + 1;
        LoadRecords();
    }

    public UniverseXChapter GetChapter(int number) => Chapters[number - 1];
}
