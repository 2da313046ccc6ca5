using System.Collections;

namespace Vantorix.Game;

/// <summary>The player's clan as stored on this device, so that the player's card can show it offline.</summary>
public static class OwnClan
{
    const string NameKey = "ClanName";
    const string EmblemKey = "ClanAvatar";
    const float NoticeSeconds = 3;

    /// <summary>Empty if the player is in no clan.</summary>
    public static string Name => SaveData.GetString(NameKey);

    public static int Emblem => SaveData.GetInt(EmblemKey);

    /// <summary>
    /// Stores the clan. Returns whether it is another one than before, and then also loads its chat and its battles.
    /// </summary>
    public static bool Store(string name, int emblem)
    {
        bool isNewClan = name != Name;
        if (!isNewClan && Emblem == emblem)
            return false;
        SaveData.SetString(NameKey, name);
        SaveData.SetInt(EmblemKey, emblem);
        SaveData.Save();
        if (!isNewClan)
            return false;
        PublicChat.Clan.Clear();
        PublicChat.Clan.RequestMessages();
        OwnClanBattle.RequestState();
        return true;
    }

    /// <summary>
    /// Stores that somebody else has accepted the player into a clan or removed them from it, and tells the player.
    /// Returns false if it was known already.
    /// </summary>
    public static bool ApplyChange(string name, int emblem)
    {
        string oldName = Name;
        if (!Store(name, emblem))
            return false;
        string text =
            name == "" ? Localize("clan_removed", Text.Escape(oldName)) : Localize("clan_welcome", Text.Escape(name));
        RoutineHost.Run(AnnounceAfterBattle(text));
        MailAndClanNews.Request();
        ClanScreen.ReloadIfOpen();
        return true;
    }

    static IEnumerator AnnounceAfterBattle(string text)
    {
        yield return Wait.Until(static () => !BattleManager.HasInstance);
        ToastManager.Instance.ShowInTurn(text, NoticeSeconds);
    }
}
