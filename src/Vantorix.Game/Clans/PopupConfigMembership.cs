/*
 * Lists what can be done about one clan member, one button for each action that the caller passes.
 * Show assigns the actions by position, hides the buttons left over and fits the frame to the
 * number of actions.
 */
namespace Vantorix.Game;

/// <summary>The popup with everything that a leader can do about a member.</summary>
public sealed class PopupConfigMembership : SingletonPopup<PopupConfigMembership>
{
    public Text txtName = null!;
    public Image avatar = null!;
    public Button[] buttons = [];
    public UIRect frame = null!;

    const float HeaderHeight = 224;
    const float RowHeight = 94;

    public void Show(MemberInfo member, IReadOnlyList<RowAction> actions)
    {
        txtName.Value = RankingRow.NameOf(member.name);
        avatar.Sprite = Avatars.Picture(member.avaOff);
        // With two actions the frame is 224 + 94 * 2 = 412 high; with none, just the header
        // remains.
        frame.SizeDelta = frame.SizeDelta with { Y = HeaderHeight + RowHeight * actions.Count };
        for (int i = 0; i < buttons.Length; i++)
        {
            Button button = buttons[i];
            button.GameObject.SetActive(i < actions.Count);
            if (i >= actions.Count)
                continue;
            // Declared inside the loop, so each listener keeps its own action.
            RowAction action = actions[i];
            button.GameObject.Get<Text>()!.Key = action.Text;
            button.OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                Hide(action.Do);
            });
        }
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
