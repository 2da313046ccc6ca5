/*
 * Displays one boss part's maximum health next to the part and lets a developer change or lock its
 * share. MGBossEdit_BossInfo makes the boxes and, in LateUpdate, calls Refresh before
 * AvoidOverlap. A slider movement runs through SetHP, which limits the share, to SetModuleHP of
 * the panel, which also adjusts the other parts. The lock switch marks the part and its paired
 * parts, then has the panel calculate new ranges, which arrive in SetRange.
 */
namespace Vantorix.Game;

/// <summary>A box that follows a part of the boss and adjusts its share of the health.</summary>
public sealed class MGBossEdit_ModuleInfo : Component
{
    static readonly Vector2 Size = new(176, 72);
    static readonly DevForm Form = new(width: Size.X, rowHeight: 26, fontSize: 14);

    MGBossEdit_BossInfo bossInfo = null!;
    Text txtInfo = null!;
    Slider sliderHP = null!;

    public MGBaseModule module = null!;
    /// <summary>
    /// SetRange copies these limits to the slider, and SetHP applies them to the share that it
    /// passes on.
    /// </summary>
    public float minHP = 0.01f;
    public float maxHP = 1;

    public bool isLocked { get; private set; }

    public static MGBossEdit_ModuleInfo Make(MGBossEdit_BossInfo bossInfo, MGBaseModule module)
    {
        Image background = DevForm.AddBox(
            bossInfo.Transform,
            "Info " + module.Name,
            Vector2.Zero,
            Size,
            DevForm.Back.WithAlpha(0.8f)
        );
        MGBossEdit_ModuleInfo info = background.GameObject.Add<MGBossEdit_ModuleInfo>();
        info.bossInfo = bossInfo;
        info.module = module;
        info.minHP = bossInfo.minDistH;
        info.maxHP = bossInfo.maxDistH / Math.Max(1, module.pairedModules.Count);
        info.txtInfo = Form.AddText(background.Transform, "", new Vector2(4, 14), new Vector2(Size.X - 8, 40));
        info.sliderHP = Form.AddSlider(background.Transform, new Vector2(-30, -20), 110);
        info.sliderHP.OnChanged.Add(info.OnSliderHPChange);
        // SetRange writes to the slider, so the slider has to exist by now.
        info.SetRange(true, info.minHP, info.maxHP);
        Toggle toggle = Form.AddSwitch(background.Transform, new Vector2(56, -20));
        toggle.SetQuietly(false);
        toggle.OnChanged.Add(info.OnToggleLock);
        return info;
    }

    /// <summary>
    /// The word "flash" is removed in upper or lower case, so "WingFlash" is displayed as "WING".
    /// </summary>
    string mName => module.Name.Replace("flash", "", StringComparison.OrdinalIgnoreCase).ToUpperInvariant();

    public void Refresh()
    {
        // A destroyed part has no position to follow. The hidden box remains in the panel's
        // moduleInfos.
        if (!module.IsAlive())
        {
            GameObject.SetActive(false);
            return;
        }
        // The part's position goes through the camera's view to the canvas. The box starts from
        // there in each frame, before AvoidOverlap moves it.
        Transform.Position = Canvas.ToWorld(Transform, Camera.Main.ToView(module.Transform.Position));
        // The divisor is at least 1, so a boss with no health does not cause a division by zero.
        float percent = 100 * module.maxHp / Math.Max(1, bossInfo.boss.maxHp);
        txtInfo.Value = $"<color=#00ffff>{Text.Escape(mName)}</color>\nHP: {module.maxHp:0} ({percent:0.0}%)";
        // Setting the value quietly keeps this display update from being treated as a change by
        // the developer, which would divide the shares again.
        sliderHP.SetQuietly(module.parentHealthShare);
    }

    /// <summary>Parts are close together, so this box moves below any earlier one that it overlaps.</summary>
    public void AvoidOverlap(IEnumerable<MGBossEdit_ModuleInfo> others)
    {
        // Going from the highest box to the lowest, a move below one box is still checked against
        // those further down. The position is read again for each box because an earlier step may
        // have changed it.
        foreach (MGBossEdit_ModuleInfo other in others.OrderByDescending(static o => o.Transform.LocalPosition.Y))
        {
            const float Gap = 2;
            Vector2 position = Transform.LocalPosition;
            Vector2 otherPosition = other.Transform.LocalPosition;
            Vector2 distance = Vector2.Abs(position - otherPosition);
            if (distance.X < Size.X && distance.Y < Size.Y)
                Transform.LocalPosition = position with { Y = otherPosition.Y - Size.Y - Gap };
        }
    }

    public void OnSliderHPChange(float share) => SetHP(share);

    public void SetHP(float share) => bossInfo.SetModuleHP(this, Math.Clamp(share, minHP, maxHP));

    public void OnToggleLock(bool on)
    {
        isLocked = on;
        // All paired boxes must have the new state before OnModuleLock, which counts the unlocked
        // groups from it.
        foreach (MGBaseModule paired in module.pairedModules)
        {
            if (bossInfo.GetInfoFromMod(paired) is { } info)
                info.isLocked = on;
        }
        bossInfo.OnModuleLock();
    }

    public void SetRange(bool canMove, float min, float max)
    {
        minHP = min;
        // A maximum below the minimum would make Math.Clamp in SetHP throw an exception.
        maxHP = Math.Max(min, max);
        sliderHP.Min = minHP;
        sliderHP.Max = maxHP;
        sliderHP.Interactable = canMove;
    }

    /// <summary>Returns the names of all objects from the boss down to the part, separated by slashes.</summary>
    public string GetPath()
    {
        List<string> names = [];
        Transform? current = module.Transform;
        while (current != null)
        {
            // The walk goes upwards, so each name is put in front of the previous ones. It ends
            // after the boss, or at the root if the boss is not among the parents.
            names.Insert(0, current.GameObject.Name);
            current = current == bossInfo.boss.Transform ? null : current.Parent;
        }
        return string.Join('/', names);
    }
}
