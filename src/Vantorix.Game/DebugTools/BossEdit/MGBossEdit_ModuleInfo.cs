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
    public float minHP = 0.01f;
    public float maxHP = 1;

    public bool isLocked { get; private set; }

    public static MGBossEdit_ModuleInfo Make(MGBossEdit_BossInfo bossInfo, MGBaseModule module)
    {
        Image back = DevForm.AddBox(
            bossInfo.Transform,
            "Info " + module.Name,
            Vector2.Zero,
            Size,
            DevForm.Back.WithAlpha(0.8f)
        );
        MGBossEdit_ModuleInfo made = back.GameObject.Add<MGBossEdit_ModuleInfo>();
        made.bossInfo = bossInfo;
        made.module = module;
        made.minHP = bossInfo.minDistH;
        made.maxHP = bossInfo.maxDistH / Math.Max(1, module.pairedModules.Count);
        made.txtInfo = Form.AddText(back.Transform, "", new Vector2(4, 14), new Vector2(Size.X - 8, 40));
        made.sliderHP = Form.AddSlider(back.Transform, new Vector2(-30, -20), 110);
        made.sliderHP.OnChanged.Add(made.OnSliderHPChange);
        made.SetRange(true, made.minHP, made.maxHP);
        Toggle toggle = Form.AddSwitch(back.Transform, new Vector2(56, -20));
        toggle.SetQuietly(false);
        toggle.OnChanged.Add(made.OnToggleLock);
        return made;
    }

    string mName => module.Name.Replace("flash", "", StringComparison.OrdinalIgnoreCase).ToUpperInvariant();

    public void Refresh()
    {
        if (!module.IsAlive())
        {
            GameObject.SetActive(false);
            return;
        }
        Transform.Position = Canvas.ToWorld(Transform, Camera.Main.ToView(module.Transform.Position));
        txtInfo.Value =
            $"<color=#00ffff>{Text.Escape(mName)}</color>\nHP: {module.maxHp:0} ({100 * module.maxHp / Math.Max(1, bossInfo.boss.maxHp):0.0}%)";
        sliderHP.SetQuietly(module.parentHealthShare);
    }

    /// <summary>Parts are close together, so this box moves below any earlier one that it overlaps.</summary>
    public void AvoidOverlap(IEnumerable<MGBossEdit_ModuleInfo> others)
    {
        foreach (MGBossEdit_ModuleInfo other in others.OrderByDescending(static o => o.Transform.LocalPosition.Y))
        {
            Vector2 way = Transform.LocalPosition - other.Transform.LocalPosition;
            if (MathF.Abs(way.X) < Size.X && MathF.Abs(way.Y) < Size.Y)
                Transform.LocalPosition = Transform.LocalPosition with
                {
                    Y = other.Transform.LocalPosition.Y - Size.Y - 2,
                };
        }
    }

    public void OnSliderHPChange(float share) => SetHP(share);

    public void SetHP(float share) => bossInfo.SetModuleHP(this, Math.Clamp(share, minHP, maxHP));

    public void OnToggleLock(bool on)
    {
        isLocked = on;
        foreach (MGBaseModule paired in module.pairedModules)
        {
            if (bossInfo.GetInfoFromMod(paired) is { } info)
                info.isLocked = on;
        }
        bossInfo.OnModuleLock();
    }

    public void SetRange(bool canMove, float least, float most)
    {
        minHP = least;
        maxHP = Math.Max(least, most);
        sliderHP.Min = minHP;
        sliderHP.Max = maxHP;
        sliderHP.Interactable = canMove;
    }

    /// <summary>Returns the names of all objects from the boss down to the part, separated by slashes.</summary>
    public string GetPath()
    {
        List<string> names = [];
        for (Transform? at = module.Transform; at != null; at = at == bossInfo.boss.Transform ? null : at.Parent)
            names.Insert(0, at.GameObject.Name);
        return string.Join('/', names);
    }
}
