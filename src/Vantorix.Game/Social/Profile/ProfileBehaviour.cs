namespace Vantorix.Game;

/// <summary>
/// Where the player taps on somebody. The server's operator can disable player cards in some of these places.
/// </summary>
public enum MeetingPlace
{
    Anywhere,
    Match,
    OwnClan,
    OtherClan,
}

/// <summary>Requests the public profile of a player, to show it as a card.</summary>
public sealed class ProfileBehaviour : RequestBehaviour<ReadPlayerCardRequest, ReadPlayerCardResponse>
{
    public void RequestProfile(string playerId, Action<ReadPlayerCardResponse?> done) =>
        SendRequest(new() { PlayerId = playerId, OwnId = GameState.PlayerId }, done);

    /// <summary>Opens a player's card. All screens use this for taps on players.</summary>
    public static void OpenPlayerCard(string playerId, MeetingPlace place = MeetingPlace.Anywhere)
    {
        SoundManager.PlayClick();
        if (playerId == GameState.PlayerId)
        {
            PopupManager.Instance.ShowPlayerCard(OwnProfile.Create(), avatar: null, isOwnCard: true);
            return;
        }
        if (AreCardsDisabled(place, ProfileChangeLog.Settings))
        {
            ToastManager.Instance.Show(Localize("closed_cards"));
            return;
        }
        WaitingPopup.Instance.Show();
        GameRequests.Profile.RequestProfile(
            playerId,
            static reply =>
            {
                if (reply is { Status: ReplyStatus.Ok, Player: { } player })
                    WaitingPopup.Instance.Hide(() =>
                        PopupManager.Instance.ShowPlayerCard(
                            GameRequests.ToPlayerProfile(player),
                            avatar: null,
                            isOwnCard: false,
                            reply.GlobalPlace,
                            reply.CountryPlace
                        )
                    );
                else
                    WaitingPopup.Instance.Hide(static () => ToastManager.Instance.Show(Localize("profile_unknown")));
            }
        );
    }

    static bool AreCardsDisabled(MeetingPlace place, ProfileLogSettings settings) =>
        settings.IsEveryPlayerCardClosed
        || place switch
        {
            MeetingPlace.Match => settings.IsMatchPlayerCardClosed,
            MeetingPlace.OwnClan => settings.IsOwnClanCardClosed,
            MeetingPlace.OtherClan => settings.IsOtherClanCardClosed,
            _ => false,
        };
}

public partial class GameRequests
{
    public static ProfileBehaviour Profile => GetOrAddBehaviour<ProfileBehaviour>();
}

public partial class PopupManager
{
    /// <summary>
    /// Shows a player's card. If <paramref name="avatar"/> is null, it shows the avatar that the player has chosen.
    /// </summary>
    public void ShowPlayerCard(
        PlayerProfile player,
        Sprite? avatar,
        bool isOwnCard,
        string globalPlace = "--",
        string countryPlace = "--"
    ) =>
        PlayerCardPopup.Instance.Show(
            player,
            avatar ?? Avatars.PictureOf(isOwnCard ? Avatars.ChosenAvatar : player.Avatar),
            isOwnCard,
            globalPlace,
            countryPlace
        );
}

static class PlayerCardTaps
{
    /// <summary>Makes a tap on a row open a player's card. If the id is empty, a tap does nothing.</summary>
    public static void OpenOnTap(this Component row, string playerId, MeetingPlace place = MeetingPlace.Anywhere) =>
        row.OpenOnTap(playerId == "" ? null : () => ProfileBehaviour.OpenPlayerCard(playerId, place));

    /// <summary>Makes a tap on a row call an action. Without one, a tap does nothing.</summary>
    public static void OpenOnTap(this Component row, Action? open)
    {
        Button button = row.GameObject.GetOrAdd<Button>();
        // Making the button non-interactable instead would grey it out.
        button.Enabled = open != null;
        button.PressedScale = 0.98f;
        button.OnClick.SetOnlyListener(open ?? (static () => { }));
        if (row.Get<Image>() is { } back)
            back.TakesTaps = open != null;
    }
}
