using System.Collections;

namespace Vantorix.Game;

/// <summary>The player's clan as stored on this device, so that the player's card can show it offline.</summary>
public static class OwnClan
{
    const string NameKey = "ClanName", EmblemKey = "ClanAvatar";
    const float SecondsToRead = 3;

    /// <summary>Empty if the player is in no clan.</summary>
    public static string Name => MGEncryptedData.GetString(NameKey);

    public static int Emblem => MGEncryptedData.GetInt(EmblemKey);

    /// <summary>Stores the clan. Returns whether it is another one than before.</summary>
    public static bool Sign(string name, int emblem)
    {
        bool isOther = name != Name;
        if (!isOther && MGEncryptedData.GetInt(EmblemKey) == emblem)
            return false;
        MGEncryptedData.SetString(NameKey, name);
        MGEncryptedData.SetInt(EmblemKey, emblem);
        MGEncryptedData.Save(false);
        if (!isOther)
            return false;
        // Replace the chat and the battles of the previous clan.
        PublicTalk.Clan.Forget();
        PublicTalk.Clan.Read();
        ClanMatches.Read();
        return true;
    }

    /// <summary>
    /// Stores a change made by others, who have accepted or removed the player. Tells the player once, after a running battle. Returns false if it
    /// was known.
    /// </summary>
    public static bool Hear(string name, int emblem)
    {
        string before = Name;
        if (!Sign(name, emblem))
            return false;
        MGRoutineHost.StartCor(Tell(name == "" ? Say("clan_removed", Text.Escape(before)) : Say("clan_welcome", Text.Escape(name))));
        MailHome.CheckNoti();
        ClanHomeManager.ReadAgain();
        return true;
    }

    static IEnumerator Tell(string words)
    {
        yield return Wait.Until(static () => !GameManager.hasInstance);
        ToastManager.instance.ShowInTurn(words, SecondsToRead);
    }
}
