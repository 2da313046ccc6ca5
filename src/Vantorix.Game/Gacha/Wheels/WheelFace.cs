namespace Vantorix.Game;

/// <summary>A wheel of fortune. Its slots are arranged around the disc, the first one at the pointer.</summary>
public sealed class WheelFace : Component
{
    const float SpinSeconds = 5;
    const float FullTurns = 6;
    const float MaxFlickAngle = 26;

    /// <summary>Degrees per second at which the pointer returns after a flick.</summary>
    const float FlickReturnSpeed = 190;

    /// <summary>How far from the centre of a slot the disc may stop, in slots.</summary>
    const float MaxSlotsOffCenter = 0.36f;

    /// <summary>
    /// The speed in slots a second up to which the disc is sharp. A faster one is blurred, because a large disc that
    /// flickers can trigger seizures.
    /// </summary>
    const float SharpSlotsPerSecond = 3;

    public Image Disc = null!;
    public Image BlurredDisc = null!;
    public ControlGroup SharpLayer = null!;
    public Transform Pointer = null!;

    /// <summary>The pins that hit the pointer: one between two slots, or any number on a wheel without slots.</summary>
    public int PinCount;

    readonly List<WheelSlotView> slotViews = [];
    float shownAngle;
    float flickAngle;

    static WheelFace? spinningWheel;

    /// <summary>
    /// Whether a wheel is turning. The top bar waits for its end, because new amounts would give the result away.
    /// </summary>
    public static bool IsAnySpinning => spinningWheel.Exists() && spinningWheel.GameObject.IsActive;

    /// <summary>Degrees between two pins.</summary>
    float PinAngle => 360f / PinCount;

    public void Show(WheelTable table, string palette)
    {
        IReadOnlyList<WheelSlot> slots = table.Slots;
        Disc.Sprite = Sprite.Load($"wheels/wheel-{slots.Count:D2}", palette);
        BlurredDisc.Sprite = Sprite.Load("wheels/blur", palette);
        Disc.Transform.LocalRotation = shownAngle = 0;
        PinCount = slots.Count;
        while (slotViews.Count < slots.Count)
            slotViews.Add(Templates.Create("UI/WheelSlotView", parent: Disc.Transform).Get<WheelSlotView>()!);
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
    public void SpinTo(int slot, Action onStopped) =>
        SpinToAngle(
            (slot + GameRandom.Range(-MaxSlotsOffCenter, MaxSlotsOffCenter)) * PinAngle,
            () =>
            {
                SoundManager.Instance.PlayInterfaceSound(Sounds.TaskReward, isOneShot: true);
                slotViews[slot].Transform.BounceScale(new Vector2(0.12f), 0.5f, 3).RunWhilePaused();
                onStopped();
            }
        );

    /// <summary>Turns the disc until this angle, measured clockwise on the disc, is at the pointer.</summary>
    public void SpinToAngle(float angle, Action onStopped)
    {
        spinningWheel = this;
        Disc.Transform.LocalRotation = shownAngle %= 360;
        Disc.Transform.TweenLocalRotation(angle - 360 * FullTurns, SpinSeconds, shortest: false)
            .Ease(Ease.OutQuart)
            .RunWhilePaused()
            .OnComplete(() =>
            {
                onStopped();
                spinningWheel = null;
            });
    }

    /// <summary>Each pin that passes pushes the pointer aside and makes a click.</summary>
    protected override void Update()
    {
        if (PinCount == 0)
            return;
        float angle = Disc.Transform.LocalRotation;
        bool hasPinPassed = GetSlotAtPointer(angle) != GetSlotAtPointer(shownAngle);
        if (hasPinPassed)
        {
            flickAngle = MaxFlickAngle;
            SoundManager.Instance.PlayInterfaceSound("wheel-pin", isOneShot: true);
        }
        // The faster the disc turns, the more of the blurred one shows through.
        float sharpDegrees = SharpSlotsPerSecond * PinAngle * Time.UnscaledDelta;
        SharpLayer.Alpha = MathF.Min(1, sharpDegrees / MathF.Abs(angle - shownAngle));
        shownAngle = angle;
        flickAngle = MathF.Max(0, flickAngle - FlickReturnSpeed * Time.UnscaledDelta);
        Pointer.LocalRotation = flickAngle;
    }

    /// <summary>Returns which slot is at the pointer. The count does not start again with each full turn.</summary>
    float GetSlotAtPointer(float angle) => MathF.Floor(angle / PinAngle + 0.5f);
}

/// <summary>One slot on a wheel's disc.</summary>
public sealed class WheelSlotView : Component
{
    public Image Picture = null!;
    public Text AmountText = null!;

    public void Show(WheelSlot slot, float angle, int slotCount)
    {
        const float MaxPictureSize = 96;
        const float TotalSizeOfPictures = 900;
        Picture.Sprite = slot.DisplayedItem.Icon;
        AmountText.Value = slot.AmountText;
        TooltipTarget.Attach(Picture.GameObject, slot.DisplayedItem);
        Transform.LocalRotation = angle;
        Picture.Rect.SizeDelta = new Vector2(MathF.Min(MaxPictureSize, TotalSizeOfPictures / slotCount));
    }
}
