/*
 * Lays out the tech tree as buttons and connecting lines, and lets the player pay for steps of the
 * selected node. The first OnEnable builds everything; after that, a click on a node goes through
 * Select to Show, which redraws buttons, lines and details from TechProgress. ClickUpgrade pays,
 * calls Show again and then starts the animations. The buttons are added in the order of
 * TechTree.Nodes, so a node's Id is also its index in nodeButtons, and this must stay so.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The tech tree, a tab of the talent screen. Research starts at the bottom.</summary>
public sealed class TechTreeView : Component
{
    const float RowHeight = 168;
    const float ColumnWidth = 196;
    const float BottomMargin = 110;
    const float LineAnimationSeconds = 0.5f;

    public Transform NodeContainer = null!;
    public Transform LineContainer = null!;
    public UIRect Content = null!;
    public ScrollRect Scroll = null!;
    public Text AvailableCoresText = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text EffectText = null!;
    public Text CostText = null!;
    public Button UpgradeButton = null!;
    public GameObject Padlock = null!;
    public GameObject CostPanel = null!;

    readonly List<TechNodeButton> nodeButtons = [];

    /// <summary>The highlight of each line, with the two nodes that the line connects.</summary>
    readonly List<(GameObject Light, int From, int To)> connectors = [];
    /// <summary>
    /// Starts with the bottom node, so it is not null even before the first Show. Reading Nodes
    /// here also loads the table if nothing has done so yet.
    /// </summary>
    TechTree.Node selected = TechTree.Nodes[0];

    /// <summary>Builds the whole tree at once, so that it is complete in the first frame.</summary>
    protected override void OnEnable()
    {
        // The buttons outlive a disabled tab, so building again would add a second set on top of
        // them.
        if (nodeButtons.Count > 0)
            return;
        // Nodes are listed row by row and rows count from 0, so the last node gives the number of
        // rows. Eight rows would make the content 110 + 8 * 168 = 1454 high.
        int rows = TechTree.Nodes[^1].Row + 1;
        Content.SizeDelta = new Vector2(0, BottomMargin + rows * RowHeight);
        foreach (TechTree.Node node in TechTree.Nodes)
        {
            foreach (int required in node.Needs)
            {
                GameObject light = Connect(GetNodePosition(TechTree.Nodes[required]), GetNodePosition(node));
                connectors.Add((light, required, node.Id));
            }
        }
        foreach (TechTree.Node node in TechTree.Nodes)
            nodeButtons.Add(TechNodeButton.Create(node, NodeContainer, GetNodePosition(node), Select));
        UpgradeButton.Clicked.SetOnlyListener(ClickUpgrade);
        // Nodes run from the bottom up, so this picks the lowest one that can be paid for now. It
        // has to follow the creation of the buttons and lines, because Show refreshes both.
        Show(TechTree.Nodes.FirstOrDefault(TechProgress.CanPayStep) ?? TechTree.Nodes[0]);
        Scroll.ScrollPosition = Vector2.Zero;
        Scroll.ScrollTo(nodeButtons[selected.Id].Get<UIRect>()!);
    }

    /// <summary>
    /// Centres each row on X = 0. Three nodes stand at -196, 0 and 196, and two at -98 and 98.
    /// </summary>
    static Vector2 GetNodePosition(TechTree.Node node)
    {
        TechTree.Node[] row = [.. TechTree.Nodes.Where(other => other.Row == node.Row)];
        float columnsFromCentre = Array.IndexOf(row, node) - (row.Length - 1) / 2f;
        return new Vector2(columnsFromCentre * ColumnWidth, BottomMargin + node.Row * RowHeight);
    }

    GameObject Connect(Vector2 from, Vector2 to)
    {
        UIRect line = Templates.Create("UI/TechLine", parent: LineContainer).Get<UIRect>()!;
        line.AnchoredPosition = (from + to) / 2;
        line.SizeDelta = line.SizeDelta with { Y = Vector2.Distance(from, to) };
        // The line is stretched along its Y axis, so a quarter turn is taken off the direction. A
        // line that runs straight up needs no rotation.
        line.Transform.LocalRotation = Angles.FromDirection(to - from) - 90;
        return line.Transform.Find("Light")!.GameObject;
    }

    void Select(TechTree.Node node)
    {
        SoundManager.PlayClick();
        Show(node);
    }

    void Show(TechTree.Node node)
    {
        selected = node;
        foreach (TechNodeButton button in nodeButtons)
            button.Refresh(isSelected: button.Node == node);
        // A line is lit as soon as its lower node is finished, even if the upper node still waits
        // for others.
        foreach ((GameObject light, int from, int _) in connectors)
            light.SetActive(TechProgress.IsDone(TechTree.Nodes[from]));
        ShowDetails(node);
        ShowUpgradeButton(node);
    }

    void ShowDetails(TechTree.Node node)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        AvailableCoresText.Value = texts.GetText("tech_cores", TechProgress.GetAvailableCores());
        NameText.Value = texts.GetText("tech_" + node.Tech);
        LevelText.Value = TechProgress.IsDone(node)
            ? texts.GetText("title_max")
            : $"{TechProgress.GetStepsDone(node)}/{TechTree.StepsPerNode}";
        EffectText.Value = DescribeEffect(node.Tech);
    }

    void ShowUpgradeButton(TechTree.Node node)
    {
        CostText.Value = node.Cost.ToString(CultureInfo.InvariantCulture);
        bool hasEnoughCores = TechProgress.GetAvailableCores() >= node.Cost;
        bool isUnlocked = TechProgress.IsUnlocked(node);
        CostText.Color = hasEnoughCores ? Color.White : PriceTag.UnaffordableColor;
        // Dims for either obstacle; ClickUpgrade tells the two apart in its messages.
        UpgradeButton.Dim(!hasEnoughCores || !isUnlocked);
        UpgradeButton.GameObject.SetActive(!TechProgress.IsDone(node));
        // The subject changes with each step, so that the second half of a double click does not buy another one.
        UpgradeButton.Subject = $"{node.Id} {TechProgress.GetStepsDone(node)}";
        Padlock.SetActive(!isUnlocked);
        CostPanel.SetActive(isUnlocked);
    }

    static string DescribeEffect(TechId tech)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        // The gain is what a single step adds, with at most one decimal. The total further down
        // covers the steps done in all nodes of this tech.
        string detail = texts.GetText($"tech_{tech}_about", FormatNumber(TechTree.GetTechInfo(tech).Gain, "0.#"));
        if (!ShouldShowTotalStrength(tech))
            return detail;
        string totalKey = tech == TechId.MaxEnergy ? "tech_now" : "tech_now_percent";
        return detail + "\n" + texts.GetText(totalKey, FormatNumber(TechProgress.GetStrength(tech), "0.#"));
    }

    /// <summary>The strength of two techs changes a probability, and would mean nothing to the player.</summary>
    static bool ShouldShowTotalStrength(TechId tech) => tech is not (TechId.CriticalRate or TechId.TwinPower);

    void ClickUpgrade()
    {
        // The lock is checked first because TryPayStep returns false both for a locked node and
        // for missing cores. Past this point, a refusal can be reported as a lack of cores.
        if (!TechProgress.IsUnlocked(selected))
        {
            ToastManager.Instance.Show(Localize("tech_locked"));
            return;
        }
        if (!TechProgress.TryPayStep(selected))
        {
            ToastManager.Instance.Show(Localize("tech_no_cores"));
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        // Redraws before the animations, since Show switches on the lights of a node that has just
        // been finished, and the next code scales them.
        Show(selected);
        nodeButtons[selected.Id].Bounce();
        if (TechProgress.IsDone(selected))
            AnimateLinesFrom(selected.Id);
    }

    /// <summary>Animates the lines from a finished node to the nodes that depend on it.</summary>
    void AnimateLinesFrom(int node)
    {
        foreach ((GameObject light, int _, int to) in connectors.Where(line => line.From == node))
        {
            // Begins at full width and no length, so the light grows along the line.
            light
                .Transform.TweenScale(1, LineAnimationSeconds)
                .From(new Vector2(1, 0))
                .Ease(Ease.OutQuad)
                .RunWhilePaused()
                .OnComplete(() =>
                {
                    // A node that needs 3 and 4 does not bounce when only 3 is finished, although
                    // the line from 3 lights up.
                    if (TechProgress.IsUnlocked(TechTree.Nodes[to]))
                        nodeButtons[to].Bounce();
                });
        }
    }
}
