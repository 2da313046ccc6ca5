/*
 * Lets a developer change a boss's factors for health, animation and bullet speed, and divide its
 * health among its parts. Show assigns the boss before it activates the panel, and Wake then
 * builds the sliders and one MGBossEdit_ModuleInfo box per part. LateUpdate refreshes them and
 * closes the panel once the boss is gone. A box reports a new share to SetModuleHP and a changed
 * lock to OnModuleLock, which sets the slider limits of all boxes. The shares themselves are
 * stored in the modules, where GetConfig reads them for the export.
 */
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// Developer panel for adjusting a boss during the battle: health, animation speed, bullet speed, and each part's share
/// of the health.
/// </summary>
public sealed class MGBossEdit_BossInfo : Component
{
    const float MinFactor = 0.1f;
    const float MaxFactor = 4;
    static readonly DevForm Form = new(width: 330, rowHeight: 38, fontSize: 18);

    /// <summary>
    /// Returned by AddGroups in Wake and called in LateUpdate to refresh the rows of the panel.
    /// </summary>
    Action refreshRows = null!;

    public MGBossController boss = null!;
    public readonly List<MGBossEdit_ModuleInfo> moduleInfos = [];
    public string ifExport = "";

    /// <summary>Smallest and largest share of a part. The largest leaves the smallest to each of the others.</summary>
    public float minDistH = 0.01f;
    public float maxDistH = 1;

    /// <summary>
    /// This can still refer to a destroyed panel, so Toggle checks IsAlive and not just for null.
    /// </summary>
    static MGBossEdit_BossInfo? open;

    /// <summary>Opens the panel for the boss in the scene, or closes it.</summary>
    public static void Toggle()
    {
        if (open.IsAlive())
            open.GameObject.Destroy();
        else if (GameObject.FindFirst<MGBossController>() is { } found)
            Show(found);
        else
            ToastManager.instance.Show("There is no boss here");
    }

    public static MGBossEdit_BossInfo Show(MGBossController boss)
    {
        // The object starts inactive because Wake reads the boss, which is only assigned below.
        GameObject panel = new("MGBossInfo", active: false);
        open = panel.Add<MGBossEdit_BossInfo>();
        open.boss = boss;
        panel.SetActive(true);
        return open;
    }

    protected override void Wake()
    {
        Canvas canvas = GameObject.Add<Canvas>();
        canvas.SortingLayer = "Popups";
        canvas.Order = 900;
        // The boxes read both limits when they are made, so this comes first. With five parts, the
        // largest share is 1 - 0.01 * 4 = 0.96.
        maxDistH = 1 - minDistH * (boss.childModules.Count - 1);
        foreach (MGBaseModule module in boss.childModules)
            moduleInfos.Add(MGBossEdit_ModuleInfo.Make(this, module));
        const float Height = 216;
        Image background = DevForm.AddBox(
            Transform,
            "Back",
            new Vector2(180, -500),
            new Vector2(Form.Width + 16, Height),
            DevForm.Back
        );
        refreshRows = Form.AddGroups(
            background.Transform,
            Vector2.Zero,
            new Vector2(Form.Width, Height - 12),
            [
                new(
                    "Boss",
                    [
                        FactorSlider("Health", () => boss.healthMult, OnSliderHPChange),
                        FactorSlider("Pace", () => boss.animSpeedMult, OnSliderAnimChange),
                        FactorSlider("Bullets", () => boss.bulletSpeedMult, OnSliderBulletChange),
                        DevControl.Buttons(("Copy as JSON", OnExport), ("Close", Toggle)),
                    ]
                ),
            ]
        );
    }

    static DevControl FactorSlider(string label, Func<float> get, Action<float> set) =>
        DevControl.Slider(label, MinFactor, MaxFactor, get, set, static factor => $"{factor * 100:0.0}%");

    protected override void LateUpdate()
    {
        if (!boss.IsAlive())
        {
            GameObject.Destroy();
            return;
        }
        refreshRows();
        // A box only avoids those before it in the list, which already have their final positions
        // for this frame. The first box therefore stays exactly at its part.
        for (int i = 0; i < moduleInfos.Count; i++)
        {
            moduleInfos[i].Refresh();
            moduleInfos[i].AvoidOverlap(moduleInfos.Take(i));
        }
    }

    public void OnSliderHPChange(float factor) => boss.SetHPMult(factor);

    public void OnSliderAnimChange(float factor) => boss.SetAnimSpeedMult(factor);

    public void OnSliderBulletChange(float factor) => boss.SetBulletSpeedMult(factor);

    public MGBossEdit_ModuleInfo? GetInfoFromMod(MGBaseModule module) =>
        moduleInfos.Find(info => info.module == module);

    /// <summary>
    /// A part without a box counts as unlocked.
    /// </summary>
    bool IsLocked(MGBaseModule module) => GetInfoFromMod(module) is { isLocked: true };

    /// <summary>
    /// Changes a part's share of the boss's health. Paired parts change with it; the other unlocked parts make up the
    /// difference in proportion to their shares.
    /// </summary>
    public void SetModuleHP(MGBossEdit_ModuleInfo info, float share)
    {
        MGBaseModule changed = info.module;
        float newRest = 1 - share;
        // This needs the old share, so it has to be calculated before Give overwrites it. Both
        // rests are what remains for the other unlocked parts, before and after the change. Locked
        // and paired parts are taken into account step by step.
        float oldRest = 1 - changed.parentHealthShare * (changed.pairedModules.Count + 1);
        Give(changed, share);
        List<MGBaseModule> others = boss.childModules.FindAll(m => m != changed && !changed.pairedModules.Contains(m));
        // Locked parts keep their shares, so these are missing from both rests. FindAll returns a
        // new list, which allows removing parts from the original one in the loop.
        foreach (MGBaseModule locked in others.FindAll(IsLocked))
        {
            newRest -= locked.parentHealthShare;
            oldRest -= locked.parentHealthShare;
            others.Remove(locked);
        }
        // The old rest already excludes the whole pair, so only the new one is reduced here.
        foreach (MGBaseModule paired in changed.pairedModules)
        {
            Give(paired, Math.Clamp(share, minDistH, maxDistH));
            newRest -= share;
        }
        // For example, two wings have 0.3 each, and two other parts have 0.25 and 0.15. If the
        // wings get 0.35 each, the rest falls from 0.4 to 0.3, so the others get 0.3 * 0.25 / 0.4
        // = 0.1875 and 0.1125. The lower limit also matters for later changes: a share of zero
        // would stay zero when multiplied.
        foreach (MGBaseModule other in others)
            Give(
                other,
                oldRest <= 0 ? minDistH : Math.Clamp(newRest * other.parentHealthShare / oldRest, minDistH, maxDistH)
            );
    }

    /// <summary>Sets a part's share. The part keeps the same percentage of its health.</summary>
    void Give(MGBaseModule module, float share)
    {
        // The ratio has to be taken before maxHp changes. A part with 150 of 300 health has 200
        // after its maximum rises to 400. A part without maximum health counts as full, which
        // avoids a division by zero.
        float healthRatio = module.maxHp > 0 ? module.hp / module.maxHp : 1;
        module.maxHp = boss.maxHp * share;
        module.hp = module.maxHp * healthRatio;
        module.parentHealthShare = share;
    }

    /// <summary>
    /// Updates the ranges of all sliders. A share can only change while another unlocked part can make up the
    /// difference.
    /// </summary>
    public void OnModuleLock()
    {
        // Only the excess over the smallest share counts, because maxDistH already leaves that
        // much to each other part.
        float lockedShare = moduleInfos
            .Where(static info => info.isLocked)
            .Sum(info => info.module.parentHealthShare - minDistH);
        // Paired parts change together, so they count as one group.
        float unlockedGroups = moduleInfos
            .Where(static info => !info.isLocked)
            .Sum(static info => 1f / (info.module.pairedModules.Count + 1));
        // Each unlocked part adds its fraction of a group: two paired wings add 0.5 each and a
        // single body adds 1, which makes 2. The threshold lies between one and two groups, so
        // rounding errors in the fractions do not matter.
        bool hasSeveralGroups = unlockedGroups > 1.5f;
        foreach (MGBossEdit_ModuleInfo info in moduleInfos)
        {
            int pairs = info.module.pairedModules.Count;
            // With five parts and one of them locked at 0.3, a single part can reach 0.96 - 0.29 =
            // 0.67, which leaves 0.01 to each of the other three. A pair can have (0.67 + 0.01) /
            // 2 = 0.34 each, since neither has to leave the smallest share to its partner.
            float maxShare = (maxDistH - lockedShare + minDistH * pairs) / (pairs + 1);
            info.SetRange(!info.isLocked && hasSeveralGroups, minDistH, maxShare);
        }
    }

    /// <summary>
    /// The outer "hp" is the factor for the whole boss, while "hp" under "modules" is a part's
    /// share. The path from the boss is the key of a part.
    /// </summary>
    public string GetConfig()
    {
        JsonObject modules = [];
        foreach (MGBossEdit_ModuleInfo info in moduleInfos)
            modules[info.GetPath()] = new JsonObject { ["hp"] = info.module.parentHealthShare };
        return new JsonObject
        {
            ["hp"] = boss.healthMult,
            ["anim"] = boss.animSpeedMult,
            ["bullet"] = boss.bulletSpeedMult,
            ["modules"] = modules,
        }.ToJsonString();
    }

    public void OnExport()
    {
        ifExport = GetConfig();
        Input.Clipboard = ifExport;
        Log.Info(ifExport);
        ToastManager.instance.Show("Copied");
    }
}
