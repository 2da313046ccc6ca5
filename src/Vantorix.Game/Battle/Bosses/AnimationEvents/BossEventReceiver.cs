using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Game;

/// <summary>
/// Receives the events of a boss's animation clips, which call its methods by name. It sits on the same object as the
/// animator. Values in an argument are separated by "|", and paths lead to objects below this one. Missing targets and
/// malformed arguments are ignored.
/// </summary>
public partial class BossEventReceiver : AnimationEventReceiver
{
    public BossController? Boss;

    /// <summary>Another receiver of the same boss, whose shots and lists this one uses.</summary>
    public BossEventReceiver? ParentReceiver;

    /// <summary>Whether to play <see cref="PreviewState"/> at the start, in order to look at a single state.</summary>
    public bool IsPreview;
    public string PreviewState = "P0_S0";

    /// <summary>Scripted animations that clips can play; all those below this object if unset.</summary>
    public List<ScriptedAnimation> ScriptedAnimations = [];

    /// <summary>Parts that aim at the ship; all those below this object if unset.</summary>
    public List<PartAim> AimingParts = [];

    readonly Dictionary<(Type, string), Component?> componentsByPath = [];

    protected override void Wake()
    {
        Root ??= Transform;
        if (ScriptedAnimations.Count == 0)
            ScriptedAnimations = GetAllInChildren<ScriptedAnimation>();
        ScriptedAnimations.ForEach(animation => animation.Owner = this);
        if (AimingParts.Count == 0)
            AimingParts = GetAllInChildren<PartAim>(inactive: true);
        if (ParentReceiver != null)
            CopyFrom(ParentReceiver);
        if (PartReceivers.Count == 0)
            PartReceivers =
            [
                .. PartAnimators
                    .Select(static animator => animator.Get<BossEventReceiver>())
                    .OfType<BossEventReceiver>(),
            ];
        RegisterShots();
    }

    /// <summary>Shares the shots and lists of another receiver.</summary>
    void CopyFrom(BossEventReceiver parent)
    {
        Root = parent.Root;
        Shots = parent.Shots;
        Guns = parent.Guns;
        StrongRecoilShots = parent.StrongRecoilShots;
        SlidingPart = parent.SlidingPart;
    }

    protected override void OnEnable()
    {
        // The idle animation has a layer of its own and continues under all attacks.
        Get<Animator>()?.Play("Idle");
        if (IsPreview)
            Get<Animator>()?.Play(PreviewState);
    }

    protected override void Update() => UpdateSlidingPart();

    bool CanAct => BattleManager.IsPlaying && Boss is not { IsJumping: true };

    /// <summary>Returns the component at the path. Lookups are cached.</summary>
    T? ComponentAt<T>(string path)
        where T : Component
    {
        bool isKnown = componentsByPath.TryGetValue((typeof(T), path), out Component? component);
        bool isDestroyed = component != null && !component.Exists();
        if (!isKnown || isDestroyed)
            componentsByPath[(typeof(T), path)] = component = ObjectAt(path)?.Get<T>();
        return component as T;
    }

    /// <summary>
    /// Reads "path|word", where the path leads to a component. Returns false if there is no word or no such component.
    /// </summary>
    bool TryReadTarget<T>(string argument, [NotNullWhen(true)] out T? target, out string word)
        where T : Component
    {
        bool hasWord = SplitArgument(argument, out string path, out word);
        target = hasWord ? ComponentAt<T>(path) : null;
        return target != null;
    }

    /// <summary>Splits an argument into its first two words. Returns false if there is only one.</summary>
    static bool SplitArgument(string text, out string path, out string word)
    {
        string[] words = text.Split('|');
        bool hasSeparator = words.Length > 1;
        path = words[0];
        word = hasSeparator ? words[1] : "";
        return hasSeparator;
    }
}
