/*
 * Shows the tech tree as a scrolling field of nodes, with details and an upgrade button for the
 * selected one. The first OnEnable creates the lines and the UITechItem buttons and selects a
 * node. From then on Show does all the redrawing: Select calls it after a click on a node, and
 * ClickUpgrade after a successful upgrade. Progress is read from TechManager each time, and only
 * the selection is kept here. Code that finds a button by node Id relies on items having the same
 * order as TechTree.Nodes.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The tech tree, a tab of the talent screen. Research starts at the bottom.</summary>
public sealed class UITech : Component
{
    /// <summary>
    /// With these sizes, row 0 lies at a height of 110, row 1 at 278 and row 2 at 446.
    /// </summary>
    const float RowHeight = 168;
    const float ColumnWidth = 196;
    const float BottomMargin = 110;
    const float LightSeconds = 0.5f;

    public Transform nodes = null!;
    public Transform lines = null!;
    public UIRect content = null!;
    public ScrollRect scroll = null!;
    public Text txtPoints = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtDetail = null!;
    public Text txtCost = null!;
    public Button btnUpgrade = null!;
    public GameObject padlock = null!;
    public GameObject cost = null!;

    readonly List<UITechItem> items = [];

    /// <summary>The highlight of each line, with the two nodes that the line connects.</summary>
    readonly List<(GameObject Light, int From, int To)> connectors = [];
    TechTree.Node selected = TechTree.Nodes[0];

    /// <summary>Builds the whole tree at once, so that it is complete in the first frame.</summary>
    protected override void OnEnable()
    {
        // A filled list means that the tree was built on an earlier activation; the selection and
        // the scroll position then stay as they were.
        if (items.Count > 0)
            return;
        int rows = TechTree.Nodes[^1].Row + 1;
        content.SizeDelta = new Vector2(0, BottomMargin + rows * RowHeight);
        foreach (TechTree.Node node in TechTree.Nodes)
        {
            foreach (int required in node.Needs)
            {
                GameObject light = Connect(PlaceOf(TechTree.Nodes[required]), PlaceOf(node));
                // From is the node that must be finished and To the one that waits for it. A node
                // with two needs therefore gets two entries.
                connectors.Add((light, required, node.Id));
            }
        }
        foreach (TechTree.Node node in TechTree.Nodes)
            items.Add(UITechItem.Create(node, nodes, PlaceOf(node), Select));
        btnUpgrade.OnClick.Set(ClickUpgrade);
        // Opens on the first node that can be upgraded, or on node 0 if there is none. The scroll
        // view is then moved to that node, which is why the selection comes first.
        Show(TechTree.Nodes.FirstOrDefault(TechManager.CanUpgrade) ?? TechTree.Nodes[0]);
        scroll.NormalizedPosition = Vector2.Zero;
        scroll.Show(items[selected.Id].Get<UIRect>()!);
    }

    static Vector2 PlaceOf(TechTree.Node node)
    {
        TechTree.Node[] row = [.. TechTree.Nodes.Where(other => other.Row == node.Row)];
        // Counts columns from the middle of the row. In a row of four, the first node gets 0 -
        // 1.5, which is -294 after scaling.
        float columnsFromCentre = Array.IndexOf(row, node) - (row.Length - 1) / 2f;
        return new Vector2(columnsFromCentre * ColumnWidth, BottomMargin + node.Row * RowHeight);
    }

    GameObject Connect(Vector2 from, Vector2 to)
    {
        UIRect line = Templates.Create("UI/TechLine", parent: lines).Get<UIRect>()!;
        // The position is the midpoint of both nodes and the height their full distance, so the
        // line reaches from one to the other.
        line.AnchoredPosition = (from + to) / 2;
        line.SizeDelta = line.SizeDelta with { Y = Vector2.Distance(from, to) };
        // An unrotated line points up, so 90 degrees are subtracted from the direction.
        line.Transform.LocalRotation = Angles.Of(to - from) - 90;
        return line.Transform.Find("Light")!.GameObject;
    }

    void Select(TechTree.Node node)
    {
        SoundManager.PlayClick();
        Show(node);
    }

    /// <summary>
    /// Redraws everything, not just the selected node, because one upgrade changes the points left
    /// and can open other nodes.
    /// </summary>
    void Show(TechTree.Node node)
    {
        selected = node;
        LocalizationManager texts = LocalizationManager.Instance;
        foreach (UITechItem item in items)
            item.Show(item.Node == node);
        // Only the lower end decides about the light; whether the upper node is open makes no
        // difference.
        foreach ((GameObject light, int from, int _) in connectors)
            light.SetActive(TechManager.IsDone(TechTree.Nodes[from]));
        txtPoints.Value = texts.GetLocalizedValue("txt_TechPoint", TechManager.GetTechPoint());
        txtName.Value = texts.GetLocalizedValue("tech_" + node.Tech);
        int done = TechManager.StepsDone(node);
        txtLevel.Value = done == TechTree.Steps ? texts.GetLocalizedValue("title_max") : $"{done}/{TechTree.Steps}";
        txtDetail.Value = DetailOf(node.Tech);
        txtCost.Value = node.Cost.ToString(CultureInfo.InvariantCulture);
        bool isEnough = TechManager.GetTechPoint() >= node.Cost;
        txtCost.Color = isEnough ? Color.White : PriceTag.UnaffordableColor;
        btnUpgrade.Dim(!isEnough || !TechManager.IsOpen(node));
        // At 3 of 3 steps there is nothing left to buy, so the button disappears.
        btnUpgrade.GameObject.SetActive(done < TechTree.Steps);
        // The subject changes with each step, so that the second tap of a double tap does not buy another one.
        btnUpgrade.Subject = $"{node.Id} {done}";
        // Padlock and cost exclude each other: a locked node shows no price.
        padlock.SetActive(!TechManager.IsOpen(node));
        cost.SetActive(TechManager.IsOpen(node));
    }

    static string DetailOf(TechID tech)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        string detail = texts.GetLocalizedValue($"tech_{tech}_about", Number(TechTree.Of(tech).Gain, "0.#"));
        if (!ShowsTotal(tech))
            return detail;
        // The total of MAX_ENERGY uses a text of its own; the other totals shown use the percent
        // text.
        string totalKey = tech == TechID.MAX_ENERGY ? "tech_now" : "tech_now_percent";
        return detail + "\n" + texts.GetLocalizedValue(totalKey, Number(TechManager.GetTechStat(tech), "0.#"));
    }

    /// <summary>
    /// Whether the tech's total strength is shown. Two techs change a probability, and their number would mean nothing
    /// to the player.
    /// </summary>
    static bool ShowsTotal(TechID tech) => tech is not (TechID.CRITICAL_RATE or TechID.POWER_OF_REVIVAL);

    void ClickUpgrade()
    {
        // Tested before the upgrade so that a locked node gets its own message instead of the one
        // about cores.
        if (!TechManager.IsOpen(selected))
        {
            ToastManager.instance.Show(Localize("tech_locked"));
            return;
        }
        if (!TechManager.TryUpgrade(selected))
        {
            ToastManager.instance.Show(Localize("tech_no_cores"));
            return;
        }
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        // Show must come before the animation, because it activates the lights that LightLinesFrom
        // then stretches.
        Show(selected);
        items[selected.Id].Bounce();
        if (TechManager.IsDone(selected))
            LightLinesFrom(selected.Id);
    }

    /// <summary>Animates the lines from a finished node to the nodes that depend on it.</summary>
    void LightLinesFrom(int node)
    {
        foreach ((GameObject light, int _, int to) in connectors.Where(line => line.From == node))
        {
            // The scale starts at (1, 0), so each light grows lengthwise from nothing within half
            // a second.
            light
                .Transform.TweenScale(1, LightSeconds)
                .From(new Vector2(1, 0))
                .Ease(Ease.OutQuad)
                .Unscaled()
                .OnComplete(() =>
                {
                    // Checked when the light has arrived. A node with several needs bounces only
                    // if the others are finished too.
                    if (TechManager.IsOpen(TechTree.Nodes[to]))
                        items[to].Bounce();
                });
        }
    }
}
