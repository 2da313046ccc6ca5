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

    /// <summary>The smallest share of the boss's health that a part can have.</summary>
    internal const float MinHealthShare = 0.01f;

    static readonly DevForm Form = new(width: 330, rowHeight: 38, fontSize: 18);

    static BossEditPanel? openPanel;

    public BossController Boss = null!;
    public readonly List<BossPartEditBox> PartBoxes = [];

    DevGroupList groupList = null!;

    /// <summary>The share of a part if all others have the smallest one.</summary>
    internal float LargestHealthShare { get; private set; }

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
        GameObject panel = new("BossEditPanel", active: false);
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
        LargestHealthShare = 1 - MinHealthShare * (Boss.ChildParts.Count - 1);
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
        groupList = new(
            Form,
            background.Transform,
            Vector2.Zero,
            new Vector2(Form.Width, Height - 12),
            [
                new(
                    "Boss",
                    [
                        CreateFactorSlider("Health", () => Boss.PartHealthFactor, Boss.SetPartHealthFactor),
                        CreateFactorSlider("Pace", () => Boss.Speed.AnimationFactor, Boss.Speed.SetAnimationFactor),
                        CreateFactorSlider("Bullets", () => Boss.Speed.BulletFactor, Boss.SetBulletSpeedFactor),
                        DevRow.CreateButtons(("Copy as JSON", CopySettings), ("Close", Toggle)),
                    ]
                ),
            ]
        );
    }

    static DevRow CreateFactorSlider(string label, Func<float> get, Action<float> set) =>
        DevRow.CreateSlider(label, MinFactor, MaxFactor, get, set, static factor => $"{factor * 100:0.0}%");

    protected override void LateUpdate()
    {
        if (!Boss.Exists())
        {
            GameObject.Destroy();
            return;
        }
        groupList.Refresh();
        for (int i = 0; i < PartBoxes.Count; i++)
        {
            PartBoxes[i].FollowPart();
            PartBoxes[i].AvoidOverlap(PartBoxes.Take(i));
        }
    }

    public BossPartEditBox? FindPartBox(BossPart part) => PartBoxes.Find(box => box.BossPart == part);

    bool IsLocked(BossPart part) => FindPartBox(part) is { IsLocked: true };

    /// <summary>
    /// Changes a part's share of the boss's health. Paired parts, such as two wings, always have the same share. The
    /// other unlocked parts divide the rest in proportion to their shares. For example, three parts have 50, 30 and 20
    /// percent. If the first gets 60, the others only have 40 instead of 50 percent together, so they get 24 and 16.
    /// </summary>
    public void ChangeHealthShare(BossPart changed, float share)
    {
        List<BossPart> pair = [changed, .. changed.PairedParts];
        List<BossPart> others = Boss.ChildParts.FindAll(part => !pair.Contains(part));
        float lockedShare = others.FindAll(IsLocked).Sum(static part => part.HealthShare);
        float oldRest = 1 - lockedShare - pair.Count * changed.HealthShare;
        float newRest = 1 - lockedShare - pair.Count * share;
        foreach (BossPart part in pair)
            SetHealthShare(part, share);
        foreach (BossPart other in others.FindAll(part => !IsLocked(part)))
        {
            float newShare = oldRest > 0 ? newRest * other.HealthShare / oldRest : MinHealthShare;
            SetHealthShare(other, Math.Clamp(newShare, MinHealthShare, LargestHealthShare));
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
        // The largest share leaves the smallest one to each locked part. What these have in addition is missing, too.
        float lockedExcess = PartBoxes
            .Where(static box => box.IsLocked)
            .Sum(static box => box.BossPart.HealthShare - MinHealthShare);
        BossPart[] unlockedParts = [.. PartBoxes.Where(static box => !box.IsLocked).Select(static box => box.BossPart)];
        // Paired parts change together, so they cannot make up the difference for each other.
        bool canChange = Array.Exists(
            unlockedParts,
            part => part != unlockedParts[0] && !unlockedParts[0].PairedParts.Contains(part)
        );
        foreach (BossPartEditBox box in PartBoxes)
        {
            int pairedParts = box.BossPart.PairedParts.Count;
            float shareOfPair = LargestHealthShare - lockedExcess + MinHealthShare * pairedParts;
            box.SetSliderRange(shareOfPair / (pairedParts + 1), canMove: !box.IsLocked && canChange);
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
        string settings = SerializeSettings();
        Input.Clipboard = settings;
        Log.Info(settings);
        ToastManager.Instance.Show("Copied");
    }
}
