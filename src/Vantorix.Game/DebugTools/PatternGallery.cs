namespace Vantorix.Game;

/// <summary>
/// Shows every pattern of data/Patterns/Gallery, one at a time: left and right step, up and down change how many guns fire it,
/// space empties the field. A small ship follows the pointer and counts what hits it.
/// </summary>
public sealed class PatternGallery : Component
{
    const string Folder = "Patterns/Gallery";
    const int MostGuns = 64;

    readonly List<GameObject> guns = [];
    string[] patterns = [];
    int shown, gunCount = 1;
    Text label = null!, numbers = null!;
    GalleryTarget target = null!;

    public static void Register() => Scenes.Register(nameof(PatternGallery), static () => new GameObject(nameof(PatternGallery)).Add<PatternGallery>());

    /// <summary>How many bullets live now.</summary>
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
            Arm(gunCount * 2);
        if (Input.KeyDown(Key.Down))
            Arm(gunCount / 2);
        if (Input.KeyDown(Key.Space))
            PatternField.Clear();
        numbers.Value = $"{PatternField.Count} bullets   {gunCount} guns   {target.Hits} hits";
    }

    /// <summary>By number, as the keys do.</summary>
    public void Show(int pattern)
    {
        if (patterns.Length == 0)
            return;
        shown = (pattern + patterns.Length) % patterns.Length;
        label.Value = $"{shown + 1}/{patterns.Length}  {patterns[shown][(Folder.Length + 1)..]}";
        PatternField.Clear();
        Arm(gunCount);
    }

    /// <summary>Several guns stand in a ring around the place of one.</summary>
    public void Arm(int count)
    {
        gunCount = Math.Clamp(count, 1, MostGuns);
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
