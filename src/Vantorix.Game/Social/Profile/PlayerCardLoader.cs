using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Where the player taps on somebody. The server's operator can disable player cards in some of these places.
/// </summary>
public enum PlayerCardPlace
{
    Elsewhere,
    Match,
    OwnClan,
    OtherClan,
}

/// <summary>Public profiles of players, which are shown as cards.</summary>
public static class PlayerCardLoader
{
    public static void Request(string playerId, Action<ReadPlayerCardResponse?> done) =>
        GameRequests.Send(new ReadPlayerCardRequest { PlayerId = playerId, OwnId = PlayerSession.PlayerId }, done);

    /// <summary>Opens a player's card. All screens use this for taps on players.</summary>
    public static void OpenCard(string playerId, PlayerCardPlace place = PlayerCardPlace.Elsewhere)
    {
        SoundManager.PlayClick();
        if (playerId == PlayerSession.PlayerId)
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
        Request(
            playerId,
            static reply =>
            {
                if (reply is { Status: ReplyStatus.Ok, Card: { } player })
                    WaitingPopup.Instance.Hide(() =>
                        PopupManager.Instance.ShowPlayerCard(
                            ToProfile(player),
                            avatar: null,
                            isOwnCard: false,
                            reply.WorldPlace,
                            reply.CountryPlace
                        )
                    );
                else
                    WaitingPopup.Instance.Hide(static () => ToastManager.Instance.Show(Localize("profile_unknown")));
            }
        );
    }

    /// <summary>Converts a profile to the type that is sent to the server.</summary>
    public static PlayerCard FromProfile(PlayerProfile profile)
    {
        PlayerCard card = CopyFields(profile, new PlayerCard());
        // Only the server sets this score.
        card.LeaderboardScore = 0;
        return card;
    }

    /// <summary>Converts what the server has sent to a normal profile.</summary>
    static PlayerProfile ToProfile(PlayerCard card) => CopyFields(card, new PlayerProfile());

    /// <summary>Makes a shallow copy: both profiles share their arrays.</summary>
    static T CopyFields<T>(PlayerProfile from, T to)
        where T : PlayerProfile
    {
        foreach (FieldInfo field in typeof(PlayerProfile).GetFields())
            field.SetValue(to, field.GetValue(from));
        return to;
    }

    static bool AreCardsDisabled(PlayerCardPlace place, ProfileLogSettings settings) =>
        settings.IsEveryPlayerCardClosed
        || place switch
        {
            PlayerCardPlace.Match => settings.IsMatchPlayerCardClosed,
            PlayerCardPlace.OwnClan => settings.IsOwnClanCardClosed,
            PlayerCardPlace.OtherClan => settings.IsOtherClanCardClosed,
            _ => false,
        };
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
            avatar ?? Avatars.GetPicture(isOwnCard ? Avatars.ChosenAvatar : player.Avatar),
            isOwnCard,
            globalPlace,
            countryPlace
        );
}

static class PlayerCardClicks
{
    /// <summary>Makes a tap on a row open a player's card. If the id is empty, a tap does nothing.</summary>
    public static void OpenOnClick(
        this Component row,
        string playerId,
        PlayerCardPlace place = PlayerCardPlace.Elsewhere
    ) => row.OpenOnClick(playerId == "" ? null : () => PlayerCardLoader.OpenCard(playerId, place));

    /// <summary>Makes a tap on a row call an action. Without one, a tap does nothing.</summary>
    public static void OpenOnClick(this Component row, Action? open)
    {
        Button button = row.GameObject.GetOrAdd<Button>();
        // Making the button non-interactable instead would grey it out.
        button.Enabled = open != null;
        button.PressedScale = 0.98f;
        button.Clicked.SetOnlyListener(open ?? (static () => { }));
        if (row.Get<Image>() is { } back)
            back.ReceivesClicks = open != null;
    }
}
