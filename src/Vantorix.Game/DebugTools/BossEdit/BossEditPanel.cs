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

    static BossEditPanel? openPanel;

    public BossController Boss = null!;
    public readonly List<BossPartEditBox> PartBoxes = [];
    public string ExportedJson = "";

    public float MinHealthShare = 0.01f;

    /// <summary>The share of a part if all others have the smallest one.</summary>
    public float MaxHealthShare = 1;

    Action refreshRows = null!;

    /// <summary>Opens the panel for the boss in the scene, or closes it.</summary>
    public static void Toggle()
    {
        if (openPanel.Exists())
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
        foreach (BossPart part in Boss.ChildParts)
            PartBoxes.Add(BossPartEditBox.Create(this, part));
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
                        CreateFactorSlider("Health", () => Boss.PartHealthFactor, OnHealthSliderChanged),
                        CreateFactorSlider("Pace", () => Boss.Speed.AnimationFactor, OnPaceSliderChanged),
                        CreateFactorSlider("Bullets", () => Boss.Speed.BulletFactor, OnBulletSliderChanged),
                        DevControl.CreateButtons(("Copy as JSON", CopySettings), ("Close", Toggle)),
                    ]
                ),
            ]
        );
    }

    static DevControl CreateFactorSlider(string label, Func<float> get, Action<float> set) =>
        DevControl.CreateSlider(label, MinFactor, MaxFactor, get, set, static factor => $"{factor * 100:0.0}%");

    protected override void LateUpdate()
    {
        if (!Boss.Exists())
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

    public void OnPaceSliderChanged(float factor) => Boss.Speed.SetAnimationFactor(factor);

    public void OnBulletSliderChanged(float factor) => Boss.SetBulletSpeedFactor(factor);

    public BossPartEditBox? FindPartBox(BossPart part) => PartBoxes.Find(box => box.BossPart == part);

    bool IsLocked(BossPart part) => FindPartBox(part) is { IsLocked: true };

    /// <summary>
    /// Changes a part's share of the boss's health. Paired parts, such as two wings, always have the same share. The
    /// other unlocked parts divide what is left in proportion to their shares.
    /// </summary>
    public void ChangeHealthShare(BossPartEditBox box, float share)
    {
        BossPart changed = box.BossPart;
        float leftForOthers = 1 - share;
        float leftBefore = 1 - changed.HealthShare * (changed.PairedParts.Count + 1);
        SetHealthShare(changed, share);
        List<BossPart> others = Boss.ChildParts.FindAll(part => part != changed && !changed.PairedParts.Contains(part));
        foreach (BossPart locked in others.FindAll(IsLocked))
        {
            leftForOthers -= locked.HealthShare;
            leftBefore -= locked.HealthShare;
            others.Remove(locked);
        }
        foreach (BossPart paired in changed.PairedParts)
        {
            SetHealthShare(paired, Math.Clamp(share, MinHealthShare, MaxHealthShare));
            leftForOthers -= share;
        }
        foreach (BossPart other in others)
        {
            float newShare = leftBefore > 0 ? leftForOthers * other.HealthShare / leftBefore : MinHealthShare;
            SetHealthShare(other, Math.Clamp(newShare, MinHealthShare, MaxHealthShare));
        }
    }

    /// <summary>Changes a part's maximum health. A damaged part stays damaged to the same degree.</summary>
    void SetHealthShare(BossPart part, float share)
    {
        float healthRatio = part.MaxHealth > 0 ? part.Health / part.MaxHealth : 1;
        part.MaxHealth = Boss.MaxHealth * share;
        part.Health = part.MaxHealth * healthRatio;
        part.HealthShare = share;
    }

    /// <summary>
    /// Updates the ranges of all sliders. A share can only change while another unlocked part can make up the
    /// difference.
    /// </summary>
    public void UpdateSliderRanges()
    {
        // MaxHealthShare already leaves the smallest share to each locked part, so only the excess is missing.
        float lockedExcess = PartBoxes
            .Where(static box => box.IsLocked)
            .Sum(box => box.BossPart.HealthShare - MinHealthShare);
        // Paired parts change together, so they count as one group, and each of them adds a fraction.
        float unlockedGroups = PartBoxes
            .Where(static box => !box.IsLocked)
            .Sum(static box => 1f / (box.BossPart.PairedParts.Count + 1));
        bool hasSeveralGroups = unlockedGroups > 1.5f;
        foreach (BossPartEditBox box in PartBoxes)
        {
            int pairedParts = box.BossPart.PairedParts.Count;
            float groupShare = MaxHealthShare - lockedExcess + MinHealthShare * pairedParts;
            box.SetSliderRange(!box.IsLocked && hasSeveralGroups, MinHealthShare, groupShare / (pairedParts + 1));
        }
    }

    public string SerializeSettings()
    {
        JsonObject parts = [];
        foreach (BossPartEditBox box in PartBoxes)
            parts[box.GetPathFromBoss()] = new JsonObject { ["hp"] = box.BossPart.HealthShare };
        return new JsonObject
        {
            ["hp"] = Boss.PartHealthFactor,
            ["anim"] = Boss.Speed.AnimationFactor,
            ["bullet"] = Boss.Speed.BulletFactor,
            ["modules"] = parts,
        }.ToJsonString();
    }

    public void CopySettings()
    {
        ExportedJson = SerializeSettings();
        Input.Clipboard = ExportedJson;
        Log.Info(ExportedJson);
        ToastManager.Instance.Show("Copied");
    }
}
