namespace Vantorix.Game;

/// <summary>Names the thing on which the mouse rests, as long as it rests.</summary>
public sealed class Tooltip : Component
{
    const float Rests = 0.45f, Beside = 40, HalfWidth = 210, ViewHalfWidth = 350, LowestBelow = 900, Readable = 18;

    /// <summary>The panel is as high as its words need.</summary>
    static readonly float[] Heights = [122, 150, 180, 210, 240, 270];

    public GameObject panel = null!;
    public Text txtName = null!, txtAbout = null!;

    Vector2 at;
    float still;
    Explains? told;

    /// <summary>Who has pressed it knows it, and looks at what the press has opened.</summary>
    bool isPressed;

    protected override void Update()
    {
        isPressed = Input.PointerHeld || (isPressed && Input.Pointer == at);
        bool isResting = Input.Pointer == at && !isPressed && !Input.CatchesPointer && !Input.HidesPointer;
        at = Input.Pointer;
        float before = still;
        // A list may slide away below the mouse.
        bool isGone = panel.ActiveSelf && (!told.IsAlive() || !told!.GameObject.Active || !Covers(told));
        still = isResting && !isGone ? still + Time.UnscaledDelta : 0;
        if (still == 0)
            panel.SetActive(false);
        if (before < Rests && still >= Rests && (told = Find()) is { item: not TypeRewardAll.NONE } thing)
            Show(thing.Info, thing.isPiece);
    }

    /// <summary>What lies behind another panel is not meant.</summary>
    Explains? Find()
    {
        Transform? over = Input.Over?.Transform;
        return GameObject.FindAll<Explains>().Where(one => Covers(one) && (over == null || over == one.Transform || over.IsBelow(one.Transform) || one.Transform.IsBelow(over))).LastOrDefault();
    }

    bool Covers(Explains one)
    {
        Bounds box = one.GameObject.GetOrAdd<UIRect>().WorldBounds;
        return new Bounds(Canvas.ToView(one.Transform, box.Min), Canvas.ToView(one.Transform, box.Max)).Contains(at);
    }

    /// <summary>Of a piece the kind is told too: it says that it is one.</summary>
    internal void Show(ItemInfo info, bool isPiece)
    {
        (txtName.Value, txtAbout.Value) = (info.Name, isPiece ? string.Join('\n', info.Kind, info.About).Trim() : info.About);
        bool isHigh = at.Y > LowestBelow;
        UIRect box = panel.Get<UIRect>()!;
        foreach (float height in Heights)
        {
            box.SizeDelta = box.SizeDelta with { Y = height };
            if (txtAbout.ShownSize >= Readable)
                break;
        }
        box.Pivot = new Vector2(0.5f, isHigh ? 1 : 0);
        box.AnchoredPosition = new Vector2(Math.Clamp(at.X - 360, HalfWidth - ViewHalfWidth, ViewHalfWidth - HalfWidth), at.Y - 640 + (isHigh ? -Beside : Beside));
        panel.SetActive(true);
        CanvasGroup group = panel.Get<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenAlpha(1, 0.15f).Unscaled();
    }
}
