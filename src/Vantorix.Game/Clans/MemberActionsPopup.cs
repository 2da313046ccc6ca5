/*
 * Offers a leader the actions for one clan member as a column of buttons. The caller decides which
 * actions there are, and Show maps them in order onto the fixed set of buttons and sizes the frame
 * to match.
 */
namespace Vantorix.Game;

/// <summary>The popup with everything that a leader can do about a member.</summary>
public sealed class MemberActionsPopup : SingletonPopup<MemberActionsPopup>
{
    public Text NameText = null!;
    public Image AvatarImage = null!;
    public Button[] ActionButtons = [];
    public UIRect Frame = null!;

    const float HeaderHeight = 224;
    const float RowHeight = 94;

    public void Show(ClanMember member, IReadOnlyList<RowAction> actions)
    {
        NameText.Value = RankingRow.GetDisplayName(member.Name);
        AvatarImage.Sprite = Avatars.GetPicture(member.Avatar);
        // The height follows the number of actions: three need 224 + 94 * 3 = 506. It counts
        // actions, not buttons, so callers should not pass more than there are buttons.
        Frame.SizeDelta = Frame.SizeDelta with { Y = HeaderHeight + RowHeight * actions.Count };
        for (int i = 0; i < ActionButtons.Length; i++)
        {
            Button button = ActionButtons[i];
            button.GameObject.SetActive(i < actions.Count);
            if (i >= actions.Count)
                continue;
            RowAction action = actions[i];
            button.GameObject.Get<Text>()!.Key = action.LabelKey;
            button.Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                Hide(action.OnClick);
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
