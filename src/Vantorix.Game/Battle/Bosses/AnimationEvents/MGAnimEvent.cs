namespace Vantorix.Game;

/// <summary>
/// Receives the events of a boss's animation clips, which call its methods by name. It sits on the same object as the
/// animator. Values in an argument are separated by "|", and paths lead to objects below this one. Missing targets and
/// malformed arguments are ignored.
/// </summary>
public partial class MGAnimEvent : MGBaseAnimEvent
{
    public MGBossController? owner;

    /// <summary>Another receiver of the same boss, whose shots and lists this one uses.</summary>
    public MGAnimEvent? parentEvent;

    /// <summary>Whether to play <see cref="previewAnim"/> at the start, in order to look at a single state.</summary>
    public bool isPreview;
    public string previewAnim = "P0_S0";

    /// <summary>Scripted animations, and parts that aim; all those below this object if unset.</summary>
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
            CopyFrom(parentEvent);
        if (childAnimEvents.Count == 0)
            childAnimEvents =
            [
                .. childAnims.Select(static animator => animator.Get<MGAnimEvent>()).OfType<MGAnimEvent>(),
            ];
        RegisterShots();
    }

    void CopyFrom(MGAnimEvent parent)
    {
        root = parent.root;
        baseShots = parent.baseShots;
        shotCtrls = parent.shotCtrls;
        shakingShots = parent.shakingShots;
        bossTrackXTarget = parent.bossTrackXTarget;
        disabledPathStates = parent.disabledPathStates;
    }

    /// <summary>The idle animation has a layer of its own and continues under all shots.</summary>
    protected override void OnEnable()
    {
        Get<Animator>()?.Play("Idle");
        if (isPreview)
            Get<Animator>()?.Play(previewAnim);
    }

    protected override void Update() => TrackX();

    /// <summary>Whether the battle is running and the boss is not jumping.</summary>
    bool canAct => GameManager.isPlaying && owner is not { isJumping: true };

    /// <summary>Returns the component at the path. Lookups are cached.</summary>
    T? ComponentAt<T>(string path)
        where T : Component
    {
        if (!parts.TryGetValue((typeof(T), path), out Component? part) || (part != null && !part.IsAlive()))
            parts[(typeof(T), path)] = part = GetObject(path)?.Get<T>();
        return part as T;
    }

    /// <summary>Splits "path|word". Returns false if there is no separator.</summary>
    static bool Split(string text, out string path, out string word)
    {
        string[] words = text.Split('|');
        bool hasSeparator = words.Length > 1;
        path = words[0];
        word = hasSeparator ? words[1] : "";
        return hasSeparator;
    }
}
