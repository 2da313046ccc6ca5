namespace Vantorix.Game;

/// <summary>
/// Shows the patterns in data/Patterns/Gallery one at a time. Left and right switch patterns, up and down change the
/// number of guns, and space removes all bullets. A small ship follows the pointer and counts hits.
/// </summary>
public sealed class PatternGallery : Component
{
    const string Folder = "Patterns/Gallery";
    const int MaxGuns = 64;

    readonly List<GameObject> guns = [];
    string[] patterns = [];
    int shown;
    int gunCount = 1;
    Text label = null!;
    Text numbers = null!;
    GalleryTarget target = null!;

    public static void Register() =>
        Scenes.Register(
            nameof(PatternGallery),
            static () => new GameObject(nameof(PatternGallery)).Add<PatternGallery>()
        );

    /// <summary>Current number of bullets.</summary>
    public int Live => PatternField.Count;

    public string Pattern => patterns.Length > 0 ? patterns[shown] : "";

    protected override void Start()
    {
        patterns = [.. Assets.List(Folder, ".xml")];
        target = GalleryTarget.Make();
        (label, numbers) = GalleryText.Make();
        Show(0);
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.Right))
            Show(shown + 1);
        if (Input.KeyDown(Key.Left))
            Show(shown - 1);
        if (Input.KeyDown(Key.Up))
            SetGunCount(gunCount * 2);
        if (Input.KeyDown(Key.Down))
            SetGunCount(gunCount / 2);
        if (Input.KeyDown(Key.Space))
            PatternField.Clear();
        numbers.Value = $"{PatternField.Count} bullets   {gunCount} guns   {target.Hits} hits";
    }

    /// <summary>Shows a pattern by its index. The index wraps around.</summary>
    public void Show(int pattern)
    {
        if (patterns.Length == 0)
            return;
        shown = (pattern + patterns.Length) % patterns.Length;
        label.Value = $"{shown + 1}/{patterns.Length}  {patterns[shown][(Folder.Length + 1)..]}";
        PatternField.Clear();
        SetGunCount(gunCount);
    }

    /// <summary>Sets the number of guns. Several guns form a ring.</summary>
    public void SetGunCount(int count)
    {
        gunCount = Math.Clamp(count, 1, MaxGuns);
        foreach (GameObject gun in guns)
            gun.Destroy();
        guns.Clear();
        for (int i = 0; i < gunCount; i++)
        {
            GameObject gun = Templates.Create(patterns[shown]);
            if (gunCount > 1)
                gun.Transform.Position += SkarvelUtil.Direction(360f * i / gunCount) * 1.5f;
            guns.Add(gun);
        }
    }
}
