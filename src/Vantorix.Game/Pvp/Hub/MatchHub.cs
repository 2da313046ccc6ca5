namespace Vantorix.Game;

/// <summary>Where matches begin and lead back to: everything that one can fly against others.</summary>
public sealed class MatchHub : Component
{
    /// <summary>The scene.</summary>
    public const string Scene = "EndLessChose";

    const float SecondsBetweenLooks = 0.5f;

    public Transform wide = null!, tiles = null!, foot = null!;

    readonly List<MatchWayButton> buttons = [];

    protected override void Start()
    {
        foreach (MatchWay way in MatchWays.All.Where(static way => way.Exists))
        {
            (string template, Transform shelf) = way.Place switch
            {
                MatchPlace.Wide => ("UI/MatchTileWide", wide),
                MatchPlace.Tile => ("UI/MatchTile", tiles),
                _ => ("UI/MatchFoot", foot),
            };
            buttons.Add(MatchWayButton.Create(way, template, shelf));
        }
        InvokeRepeating(nameof(Show), 0, SecondsBetweenLooks, unscaled: true);
        if (ItemManager.isShowSurvival)
            MatchWays.Survival.Go();
        ItemManager.isShowSurvival = false;
    }

    void Show() => buttons.ForEach(static button => button.Show());

    public void ClickHome() => WaitScene.LoadScene("Home");
}
