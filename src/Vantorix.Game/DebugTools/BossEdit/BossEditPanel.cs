using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// Developer panel for adjusting a boss during the battle: health, animation speed, bullet speed, and each part's share
/// of the health.
/// </summary>
public sealed class BossEditPanel : Component
{
    const float MinFactor = 0.1f;
    const float MaxFactor = 4;
    static readonly DevForm Form = new(width: 330, rowHeight: 38, fontSize: 18);

    Action refreshRows = null!;

    public BossController Boss = null!;
    public readonly List<BossPartEditBox> PartBoxes = [];
    public string ExportedJson = "";

    /// <summary>Smallest and largest share of a part. The largest leaves the smallest to each of the others.</summary>
    public float MinHealthShare = 0.01f;
    public float MaxHealthShare = 1;

    static BossEditPanel? openPanel;

    /// <summary>Opens the panel for the boss in the scene, or closes it.</summary>
    public static void Toggle()
    {
        if (openPanel.IsAlive())
            openPanel.GameObject.Destroy();
        else if (GameObject.FindFirst<BossController>() is { } found)
            Show(found);
        else
            ToastManager.Instance.Show("There is no boss here");
    }

    public static BossEditPanel Show(BossController boss)
    {
        GameObject panel = new("MGBossInfo", active: false);
        openPanel = panel.Add<BossEditPanel>();
        openPanel.Boss = boss;
        panel.SetActive(true);
        return openPanel;
    }

    protected override void Wake()
    {
        Canvas canvas = GameObject.Add<Canvas>();
        canvas.SortingLayer = "Popups";
        canvas.Order = 900;
        MaxHealthShare = 1 - MinHealthShare * (Boss.ChildParts.Count - 1);
        foreach (BossPart module in Boss.ChildParts)
            PartBoxes.Add(BossPartEditBox.Create(this, module));
        const float Height = 216;
        Image background = DevForm.AddBox(
            Transform,
            "Back",
            new Vector2(180, -500),
            new Vector2(Form.Width + 16, Height),
            DevForm.BackgroundColor
        );
        refreshRows = Form.AddGroups(
            background.Transform,
            Vector2.Zero,
            new Vector2(Form.Width, Height - 12),
            [
                new(
                    "Boss",
                    [
                        FactorSlider("Health", () => Boss.PartHealthFactor, OnHealthSliderChanged),
                        FactorSlider("Pace", () => Boss.AnimationSpeedFactor, OnPaceSliderChanged),
                        FactorSlider("Bullets", () => Boss.OwnBulletSpeedFactor, OnBulletSliderChanged),
                        DevControl.Buttons(("Copy as JSON", CopySettings), ("Close", Toggle)),
                    ]
                ),
            ]
        );
    }

    static DevControl FactorSlider(string label, Func<float> get, Action<float> set) =>
        DevControl.Slider(label, MinFactor, MaxFactor, get, set, static factor => $"{factor * 100:0.0}%");

    protected override void LateUpdate()
    {
        if (!Boss.IsAlive())
        {
            GameObject.Destroy();
            return;
        }
        refreshRows();
        for (int i = 0; i < PartBoxes.Count; i++)
        {
            PartBoxes[i].FollowPart();
            PartBoxes[i].AvoidOverlap(PartBoxes.Take(i));
        }
    }

    public void OnHealthSliderChanged(float factor) => Boss.SetPartHealthFactor(factor);

    public void OnPaceSliderChanged(float factor) => Boss.SetAnimationSpeedFactor(factor);

    public void OnBulletSliderChanged(float factor) => Boss.SetBulletSpeedFactor(factor);

    public BossPartEditBox? FindPartBox(BossPart module) => PartBoxes.Find(info => info.BossPart == module);

    bool IsLocked(BossPart module) => FindPartBox(module) is { IsLocked: true };

    /// <summary>
    /// Changes a part's share of the boss's health. Paired parts change with it; the other unlocked parts make up the
    /// difference in proportion to their shares.
    /// </summary>
    public void ChangeHealthShare(BossPartEditBox info, float share)
    {
        BossPart changed = info.BossPart;
        float newRest = 1 - share;
        float oldRest = 1 - changed.HealthShare * (changed.PairedParts.Count + 1);
        SetHealthShare(changed, share);
        List<BossPart> others = Boss.ChildParts.FindAll(m => m != changed && !changed.PairedParts.Contains(m));
        foreach (BossPart locked in others.FindAll(IsLocked))
        {
            newRest -= locked.HealthShare;
            oldRest -= locked.HealthShare;
            others.Remove(locked);
        }
        foreach (BossPart paired in changed.PairedParts)
        {
            SetHealthShare(paired, Math.Clamp(share, MinHealthShare, MaxHealthShare));
            newRest -= share;
        }
        foreach (BossPart other in others)
            SetHealthShare(
                other,
                oldRest <= 0
                    ? MinHealthShare
                    : Math.Clamp(newRest * other.HealthShare / oldRest, MinHealthShare, MaxHealthShare)
            );
    }

    /// <summary>Sets a part's share. The part keeps the same percentage of its health.</summary>
    void SetHealthShare(BossPart module, float share)
    {
        float healthRatio = module.MaxHp > 0 ? module.Hp / module.MaxHp : 1;
        module.MaxHp = Boss.MaxHp * share;
        module.Hp = module.MaxHp * healthRatio;
        module.HealthShare = share;
    }

    /// <summary>
    /// Updates the ranges of all sliders. A share can only change while another unlocked part can make up the
    /// difference.
    /// </summary>
    public void UpdateSliderRanges()
    {
        float lockedShare = PartBoxes
            .Where(static info => info.IsLocked)
            .Sum(info => info.BossPart.HealthShare - MinHealthShare);
        // Paired parts change together, so they count as one group.
        float unlockedGroups = PartBoxes
            .Where(static info => !info.IsLocked)
            .Sum(static info => 1f / (info.BossPart.PairedParts.Count + 1));
        bool hasSeveralGroups = unlockedGroups > 1.5f;
        foreach (BossPartEditBox info in PartBoxes)
        {
            int pairs = info.BossPart.PairedParts.Count;
            float maxShare = (MaxHealthShare - lockedShare + MinHealthShare * pairs) / (pairs + 1);
            info.SetSliderRange(!info.IsLocked && hasSeveralGroups, MinHealthShare, maxShare);
        }
    }

    public string SettingsAsJson()
    {
        JsonObject modules = [];
        foreach (BossPartEditBox info in PartBoxes)
            modules[info.PathFromBoss()] = new JsonObject { ["hp"] = info.BossPart.HealthShare };
        return new JsonObject
        {
            ["hp"] = Boss.PartHealthFactor,
            ["anim"] = Boss.AnimationSpeedFactor,
            ["bullet"] = Boss.OwnBulletSpeedFactor,
            ["modules"] = modules,
        }.ToJsonString();
    }

    public void CopySettings()
    {
        ExportedJson = SettingsAsJson();
        Input.Clipboard = ExportedJson;
        Log.Info(ExportedJson);
        ToastManager.Instance.Show("Copied");
    }
}
