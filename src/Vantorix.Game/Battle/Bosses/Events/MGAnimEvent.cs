namespace Vantorix.Game;

/// <summary>
/// Hears the events of a boss's clips: it stands beside the animator, and its methods are the words that clips know.
/// Texts of several parts keep them apart by "|"; paths lead to objects below it. What is missing or malformed does nothing.
/// </summary>
public partial class MGAnimEvent : MGBaseAnimEvent
{
    public MGBossController? owner;

    /// <summary>Shares its lists with another receiver of the same boss.</summary>
    public MGAnimEvent? parentEvent;

    /// <summary>Plays a state by itself, to look at it.</summary>
    public bool isPreview;
    public string previewAnim = "P0_S0";

    /// <summary>Scripted animations, and parts that aim; all below it when unset.</summary>
    public List<MGAnimBase> anims = [];
    public List<MGModuleAim> allModuleAims = [];

    readonly Dictionary<(Type, string), Component?> parts = [];

    protected override void Wake()
    {
        root ??= Transform;
        if (anims.Count == 0)
            anims = GetAllInChildren<MGAnimBase>();
        anims.ForEach(animation => animation.owner = this);
        if (allModuleAims.Count == 0)
            allModuleAims = GetAllInChildren<MGModuleAim>(inactive: true);
        if (parentEvent != null)
            ShareWith(parentEvent);
        if (childAnimEvents.Count == 0)
            childAnimEvents = [.. childAnims.Select(static animator => animator.Get<MGAnimEvent>()).OfType<MGAnimEvent>()];
        NameShots();
    }

    void ShareWith(MGAnimEvent parent)
    {
        (root, baseShots, shotCtrls, shakingShots) = (parent.root, parent.baseShots, parent.shotCtrls, parent.shakingShots);
        (bossTrackXTarget, disabledPathStates) = (parent.bossTrackXTarget, parent.disabledPathStates);
    }

    /// <summary>Breathing goes on under all shots, on a layer of its own.</summary>
    protected override void OnEnable()
    {
        Get<Animator>()?.Play("Idle");
        if (isPreview)
            Get<Animator>()?.Play(previewAnim);
    }

    protected override void Update() => TrackX();

    /// <summary>Playing, and not in the middle of a jump.</summary>
    bool isInPlay => GameManager.isPlaying && owner is not { isJumping: true };

    /// <summary>The component at that path. Each is looked up once.</summary>
    T? At<T>(string path) where T : Component
    {
        if (!parts.TryGetValue((typeof(T), path), out Component? part) || (part != null && !part.IsAlive()))
            parts[(typeof(T), path)] = part = GetObject(path)?.Get<T>();
        return part as T;
    }

    /// <summary>"path|word": both parts, or none.</summary>
    static bool Split(string text, out string path, out string word)
    {
        string[] halves = text.Split('|');
        (path, word) = halves.Length > 1 ? (halves[0], halves[1]) : (text, "");
        return halves.Length > 1;
    }
}
