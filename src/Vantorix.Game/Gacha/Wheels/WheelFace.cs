namespace Vantorix.Game;

/// <summary>A wheel of fortune. Its slots are arranged around the disc, the first one at the pointer.</summary>
public sealed class WheelFace : Component
{
    const float Seconds = 5;
    const float Turns = 6;
    const float FlickAngle = 26;

    /// <summary>
    /// The speed in slots a second up to which the disc is sharp. A faster one is blurred, because a large disc that
    /// flickers can trigger seizures.
    /// </summary>
    const float SharpSlotsPerSecond = 3;

    public Image disc = null!;
    public Image blur = null!;
    public CanvasGroup face = null!;
    public Transform pointer = null!;

    /// <summary>The pins that hit the pointer: one between two slots, or any number on a wheel without slots.</summary>
    public int pins;

    readonly List<WheelPlace> slotViews = [];
    float shownAngle,
        flick;

    static WheelFace? spinningWheel;

    /// <summary>
    /// Whether a wheel is turning. The top bar waits for its end, because new amounts would give the result away.
    /// </summary>
    public static bool IsAnyTurning => spinningWheel.IsAlive() && spinningWheel.GameObject.Active;

    float PinAngle => 360f / pins;

    public void Show(WheelTable table, string palette)
    {
        IReadOnlyList<WheelSlot> slots = table.Slots;
        disc.Sprite = Sprite.Load($"wheels/wheel-{slots.Count:D2}", palette);
        blur.Sprite = Sprite.Load("wheels/blur", palette);
        disc.Transform.LocalRotation = shownAngle = 0;
        pins = slots.Count;
        while (slotViews.Count < slots.Count)
            slotViews.Add(Templates.Create("UI/WheelPlace", parent: disc.Transform).Get<WheelPlace>()!);
        for (int i = 0; i < slotViews.Count; i++)
        {
            slotViews[i].GameObject.SetActive(i < slots.Count);
            if (i < slots.Count)
                slotViews[i].Show(slots[i], -i * PinAngle, slots.Count);
        }
    }

    /// <summary>
    /// Turns the disc several times, slower and slower, until the slot is at the pointer, slightly off-centre.
    /// </summary>
    public void TurnTo(int place, Action stopped) =>
        TurnTo(
            (place + Rng.Range(-0.36f, 0.36f)) * PinAngle,
            () =>
            {
                SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILYTASK_SUCCESS, isOneShot: true);
                slotViews[place].Transform.PunchScale(new Vector2(0.12f), 0.5f, 3).Unscaled();
                stopped();
            }
        );

    /// <summary>Turns the disc until this angle, measured clockwise on the disc, is at the pointer.</summary>
    public void TurnTo(float angle, Action stopped)
    {
        spinningWheel = this;
        disc.Transform.LocalRotation = shownAngle %= 360;
        disc.Transform.TweenLocalRotation(angle - 360 * Turns, Seconds, shortest: false)
            .Ease(Ease.OutQuart)
            .Unscaled()
            .OnComplete(() =>
            {
                stopped();
                spinningWheel = null;
            });
    }

    /// <summary>Each pin that passes pushes the pointer aside and makes a click.</summary>
    protected override void Update()
    {
        if (pins == 0)
            return;
        float angle = disc.Transform.LocalRotation;
        if (MathF.Floor(angle / PinAngle + 0.5f) != MathF.Floor(shownAngle / PinAngle + 0.5f))
        {
            flick = FlickAngle;
            SoundManager.instance.PlaySoundUI("pin", isOneShot: true);
        }
        face.Alpha = MathF.Min(1, SharpSlotsPerSecond * PinAngle * Time.UnscaledDelta / MathF.Abs(angle - shownAngle));
        shownAngle = angle;
        flick = MathF.Max(0, flick - 190 * (float)Time.UnscaledDelta);
        pointer.LocalRotation = flick;
    }
}

/// <summary>One slot on a wheel's disc.</summary>
public sealed class WheelPlace : Component
{
    public Image picture = null!;
    public Text amount = null!;

    public void Show(WheelSlot slot, float angle, int ofAll)
    {
        const float Widest = 96;
        picture.Sprite = slot.DisplayedGood.Icon;
        amount.Value = slot.AmountText;
        TooltipTarget.Attach(picture.GameObject, slot.DisplayedGood);
        Transform.LocalRotation = angle;
        picture.Rect.SizeDelta = new Vector2(MathF.Min(Widest, 900f / ofAll));
    }
}
