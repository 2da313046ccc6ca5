namespace Vantorix.Game;

/// <summary>A box that follows a part of the boss and adjusts its share of the health.</summary>
public sealed class BossPartEditBox : Component
{
    static readonly Vector2 Size = new(176, 72);
    static readonly DevForm Form = new(width: Size.X, rowHeight: 26, fontSize: 14);

    BossEditPanel panel = null!;
    Text infoText = null!;
    Slider healthSlider = null!;

    public BossPart BossPart = null!;
    public float MinHealthShare = 0.01f;
    public float MaxHealthShare = 1;

    public bool IsLocked { get; private set; }

    public static BossPartEditBox Create(BossEditPanel panel, BossPart part)
    {
        Image background = DevForm.AddBox(
            panel.Transform,
            "Info " + part.Name,
            Vector2.Zero,
            Size,
            DevForm.BackgroundColor.WithAlpha(0.8f)
        );
        BossPartEditBox box = background.GameObject.Add<BossPartEditBox>();
        box.panel = panel;
        box.BossPart = part;
        box.infoText = Form.AddText(background.Transform, "", new Vector2(4, 14), new Vector2(Size.X - 8, 40));
        box.healthSlider = Form.AddSlider(background.Transform, new Vector2(-30, -20), 110);
        box.healthSlider.Changed.Add(box.OnHealthSliderChanged);
        float maxShare = panel.MaxHealthShare / Math.Max(1, part.PairedParts.Count);
        box.SetSliderRange(true, panel.MinHealthShare, maxShare);
        Toggle lockSwitch = Form.AddSwitch(background.Transform, new Vector2(56, -20));
        lockSwitch.SetWithoutEvent(false);
        lockSwitch.Changed.Add(box.OnLockToggled);
        return box;
    }

    string PartName => BossPart.Name.Replace("flash", "", StringComparison.OrdinalIgnoreCase).ToUpperInvariant();

    public void FollowPart()
    {
        if (!BossPart.Exists())
        {
            GameObject.SetActive(false);
            return;
        }
        Transform.Position = Canvas.ToWorld(Transform, Camera.Main.ToView(BossPart.Transform.Position));
        float percent = 100 * BossPart.MaxHealth / Math.Max(1, panel.Boss.MaxHealth);
        infoText.Value = $"<color=#00ffff>{Text.Escape(PartName)}</color>\nHP: {BossPart.MaxHealth:0} ({percent:0.0}%)";
        healthSlider.SetWithoutEvent(BossPart.HealthShare);
    }

    /// <summary>Parts are close together, so this box moves below any earlier one that it overlaps.</summary>
    public void AvoidOverlap(IEnumerable<BossPartEditBox> others)
    {
        foreach (BossPartEditBox other in others.OrderByDescending(static o => o.Transform.LocalPosition.Y))
        {
            const float Gap = 2;
            Vector2 position = Transform.LocalPosition;
            Vector2 otherPosition = other.Transform.LocalPosition;
            Vector2 distance = Vector2.Abs(position - otherPosition);
            if (distance.X < Size.X && distance.Y < Size.Y)
                Transform.LocalPosition = position with { Y = otherPosition.Y - Size.Y - Gap };
        }
    }

    public void OnHealthSliderChanged(float share) => SetHealthShare(share);

    public void SetHealthShare(float share) =>
        panel.ChangeHealthShare(this, Math.Clamp(share, MinHealthShare, MaxHealthShare));

    public void OnLockToggled(bool on)
    {
        IsLocked = on;
        foreach (BossPart paired in BossPart.PairedParts)
        {
            if (panel.FindPartBox(paired) is { } box)
                box.IsLocked = on;
        }
        panel.UpdateSliderRanges();
    }

    public void SetSliderRange(bool canMove, float min, float max)
    {
        MinHealthShare = min;
        MaxHealthShare = Math.Max(min, max);
        healthSlider.Min = MinHealthShare;
        healthSlider.Max = MaxHealthShare;
        healthSlider.Interactable = canMove;
    }

    /// <summary>Returns the names of all objects from the boss down to the part, separated by slashes.</summary>
    public string GetPathFromBoss()
    {
        List<string> names = [];
        Transform? current = BossPart.Transform;
        while (current != null)
        {
            names.Insert(0, current.GameObject.Name);
            current = current == panel.Boss.Transform ? null : current.Parent;
        }
        return string.Join('/', names);
    }
}
