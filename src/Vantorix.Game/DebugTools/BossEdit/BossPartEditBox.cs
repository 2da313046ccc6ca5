/*
 * Places a small box over one boss part, with the part's maximum health, a slider for its share
 * and a lock switch. BossEditPanel creates the boxes in its Wake and, while the boss exists, calls
 * FollowPart and then AvoidOverlap on them in LateUpdate. Slider and switch events go back to the
 * panel, because a new share or lock also affects the other parts. The panel answers with new
 * limits through SetSliderRange.
 */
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

    /// <summary>
    /// Paired parts are locked and unlocked together. The panel leaves a locked part's share alone
    /// when it divides the rest among the others.
    /// </summary>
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
        box.healthSlider = Form.AddSlider(background.Transform, new Vector2(-30, -20), width: 110);
        // The minimum has to be set before SetSliderRange, which raises the maximum to it if
        // necessary.
        box.healthSlider.Min = BossEditPanel.MinHealthShare;
        box.healthSlider.Changed.Add(box.SetHealthShare);
        box.SetSliderRange(panel.LargestHealthShare / Math.Max(1, part.PairedParts.Count), canMove: true);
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
            // The box is only hidden, so it stays in the panel's PartBoxes.
            GameObject.SetActive(false);
            return;
        }
        // This discards the shift that AvoidOverlap made in the last frame, so the panel has to
        // call that method afterwards.
        Transform.Position = Canvas.ToWorld(Transform, Camera.Main.ToView(BossPart.Transform.Position));
        // The lower limit of 1 prevents a division by zero for a boss without health.
        float percent = 100 * BossPart.MaxHealth / Math.Max(1, panel.Boss.MaxHealth);
        infoText.Value = $"<color=#00ffff>{Text.Escape(PartName)}</color>\nHP: {BossPart.MaxHealth:0} ({percent:0.0}%)";
        // With an event, this would call SetHealthShare and divide the shares again in each frame.
        healthSlider.SetWithoutEvent(BossPart.HealthShare);
    }

    /// <summary>Parts are close together, so this box moves below any earlier one that it overlaps.</summary>
    public void AvoidOverlap(IEnumerable<BossPartEditBox> others)
    {
        // The order from top to bottom matters because a box that moves down can land on the next
        // one. For example, at 90 it overlaps a box at 100 and moves to 100 - 72 - 2 = 26. There
        // it overlaps a box at 20 and moves on to -54.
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

    public void SetHealthShare(float share) =>
        panel.ChangeHealthShare(BossPart, Math.Clamp(share, healthSlider.Min, healthSlider.Max));

    public void OnLockToggled(bool on)
    {
        IsLocked = on;
        // The paired boxes get the state directly, not through this handler, so the ranges are
        // updated once, after the whole pair has changed.
        foreach (BossPart paired in BossPart.PairedParts)
        {
            if (panel.FindPartBox(paired) is { } box)
                box.IsLocked = on;
        }
        panel.UpdateSliderRanges();
    }

    public void SetSliderRange(float max, bool canMove)
    {
        // Math.Clamp in SetHealthShare throws an exception if the maximum is below the minimum.
        healthSlider.Max = Math.Max(healthSlider.Min, max);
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
            // The boss's own name is added before the loop ends, so a path looks like
            // "Boss/Body/Wing".
            current = current == panel.Boss.Transform ? null : current.Parent;
        }
        return string.Join('/', names);
    }
}
