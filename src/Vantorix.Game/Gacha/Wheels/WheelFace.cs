namespace Vantorix.Game;

/// <summary>A wheel of fortune. Its slots are arranged around the disc, the first one at the pointer.</summary>
public sealed class WheelFace : Component
{
    const float SpinSeconds = 5;
    const float Turns = 6;
    const float FlickAngle = 26;

    /// <summary>Degrees per second at which the pointer returns after a flick.</summary>
    const float FlickReturnSpeed = 190;

    /// <summary>How far from the centre of a slot the disc may stop, in slots.</summary>
    const float MaxOffCentre = 0.36f;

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
    float shownAngle;
    float flick;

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
    public void TurnTo(int slot, Action onStopped) =>
        TurnTo(
            (slot + Rng.Range(-MaxOffCentre, MaxOffCentre)) * PinAngle,
            () =>
            {
                SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_SUCCESS, isOneShot: true);
                slotViews[slot].Transform.PunchScale(new Vector2(0.12f), 0.5f, 3).Unscaled();
                onStopped();
            }
        );

    /// <summary>Turns the disc until this angle, measured clockwise on the disc, is at the pointer.</summary>
    public void TurnTo(float angle, Action onStopped)
    {
        spinningWheel = this;
        disc.Transform.LocalRotation = shownAngle %= 360;
        disc.Transform.TweenLocalRotation(angle - 360 * Turns, SpinSeconds, shortest: false)
            .Ease(Ease.OutQuart)
            .Unscaled()
            .OnComplete(() =>
            {
                onStopped();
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
        flick = MathF.Max(0, flick - FlickReturnSpeed * (float)Time.UnscaledDelta);
        pointer.LocalRotation = flick;
    }
}

/// <summary>One slot on a wheel's disc.</summary>
public sealed class WheelPlace : Component
{
    public Image picture = null!;
    public Text amount = null!;

    public void Show(WheelSlot slot, float angle, int slotCount)
    {
        const float MaxSize = 96;
        const float SizeOfAll = 900;
        picture.Sprite = slot.DisplayedGood.Icon;
        amount.Value = slot.AmountText;
        TooltipTarget.Attach(picture.GameObject, slot.DisplayedGood);
        Transform.LocalRotation = angle;
        picture.Rect.SizeDelta = new Vector2(MathF.Min(MaxSize, SizeOfAll / slotCount));
    }
}
