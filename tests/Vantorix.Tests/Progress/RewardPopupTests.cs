namespace Vantorix.Tests;

public class RewardPopupTests : GameTest
{
    static readonly Dictionary<string, Action<RewardPopup>> Displays = new()
    {
        ["one icon"] = static popup => popup.RevealOne(RewardType.Gold),
        ["gold"] = static popup => popup.ShowGold(500),
        ["list with a heading"] = static popup => popup.Show(CreateList(new() { Title = "Gift" })),
        ["list that closes by itself"] = static popup => popup.Show(CreateList(new() { ShouldCloseByItself = true })),
        ["list with the event"] = static popup =>
        {
            popup.ShouldShowEventButton = true;
            popup.Show(CreateList(new()), "Well done");
        },
        ["achievement"] = static popup => popup.ShowAchievementNotice(),
    };

    public static TheoryData<string> DisplayNames => [.. Displays.Keys];

    static RewardList CreateList(RewardList rewards) =>
        rewards
            .Grant(RewardType.Gold, 500, TransactionSource.None)
            .Grant(RewardType.Crystal, 5, TransactionSource.None);

    [Theory, MemberData(nameof(DisplayNames))]
    public void Nothing_of_the_reward_popup_stays_visible_after_its_end(string display)
    {
        RewardPopup popup = RewardPopup.Instance;
        string[] FindVisible() => [.. popup.GetAllInChildren<UIRect>().Select(static rect => rect.Transform.GetPath())];
        World.RunFrame();
        string[] before = FindVisible();
        Displays[display](popup);
        World.RunFrame();
        Assert.NotEqual(before, FindVisible());
        Run(2.5f);
        popup.ClickClaim();
        Run(3);
        Assert.Equal(before, FindVisible());
    }
}
