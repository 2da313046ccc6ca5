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
    string[] patternPaths = [];
    int shownIndex;
    int gunCount = 1;
    Text nameText = null!;
    Text numbersText = null!;
    GalleryTarget target = null!;

    public static void Register() =>
        Scenes.Register(
            nameof(PatternGallery),
            static () => new GameObject(nameof(PatternGallery)).Add<PatternGallery>()
        );

    public int BulletCount => PatternField.Count;

    protected override void Start()
    {
        patternPaths = [.. Assets.ListFiles(Folder, ".xml")];
        target = GalleryTarget.Create();
        (nameText, numbersText) = GalleryText.Create();
        Show(0);
    }

    protected override void Update()
    {
        if (Input.WasKeyPressed(Key.Right))
            Show(shownIndex + 1);
        if (Input.WasKeyPressed(Key.Left))
            Show(shownIndex - 1);
        if (Input.WasKeyPressed(Key.Up))
            SetGunCount(gunCount * 2);
        if (Input.WasKeyPressed(Key.Down))
            SetGunCount(gunCount / 2);
        if (Input.WasKeyPressed(Key.Space))
            PatternField.Clear();
        numbersText.Value = $"{PatternField.Count} bullets   {gunCount} guns   {target.HitCount} hits";
    }

    /// <summary>Shows the pattern with this index. The index wraps around.</summary>
    public void Show(int index)
    {
        if (patternPaths.Length == 0)
            return;
        shownIndex = (index + patternPaths.Length) % patternPaths.Length;
        string name = patternPaths[shownIndex].Replace(Folder + "/", "");
        nameText.Value = $"{shownIndex + 1}/{patternPaths.Length}  {name}";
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
            GameObject gun = Templates.Create(patternPaths[shownIndex]);
            if (gunCount > 1)
                gun.Transform.Position += PatternHelpers.GetDirection(360f * i / gunCount) * 1.5f;
            guns.Add(gun);
        }
    }
}
