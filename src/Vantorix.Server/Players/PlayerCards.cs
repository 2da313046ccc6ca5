using System.Globalization;

namespace Vantorix.Server;

/// <summary>Public cards of all players, real and simulated.</summary>
public sealed class PlayerCards(Store store, SimulatedPlayers simulatedPlayers, ClanBook clans)
{
    /// <summary>Points for all waves of all endless stages.</summary>
    public const int MaxEndlessPoints = 1_860;

    public const int MaxLevel = 180;

    const int MaxNameLength = 30;
    const int MaxStars = 4 * MaxLevel;

    /// <summary>Far more than any player can reach, and small enough that no sum of them overflows.</summary>
    const int MaxPower = 100_000_000;
    const int MaxValue = 100_000;

    const int Ships = 14;
    const int LaterShips = 4;
    const int Drones = 10;
    const int ExpertItems = 24;
    const int Talents = 13;

    bool hasSetClans;

    public UserScore? Find(string id)
    {
        if (!hasSetClans)
        {
            clans.SetClanOnCards();
            hasSetClans = true;
        }
        return simulatedPlayers.Find(id)?.Card ?? store.Find<UserScore>(id);
    }

    /// <summary>Name that games send if the player has not chosen one.</summary>
    const string Nameless = "---";

    /// <summary>Returns the player's name, or an empty text if he has none.</summary>
    public string NameOf(string id) => Find(id)?.n is { } name and not Nameless ? name : "";

    /// <summary>Stores the card that a game sends for its player, limited to possible values.</summary>
    public UserScore Put(string id, UserScore card, UserScore? old)
    {
        card.k = id;
        card.n = CleanName(card.n, MaxNameLength);
        ClanInfo? clan = old == null ? clans.Find(clans.GetMate(id).member.clanId)?.info : null;
        card.clanName = old?.clanName ?? clan?.name ?? "";
        card.clanAvatar = old?.clanAvatar ?? clan?.avatar ?? 0;
        // The country becomes part of a leaderboard's name. Allow only letters, because other leaderboards have digits
        // or symbols in their names.
        card.idCountry = card.idCountry.Length <= 8 && card.idCountry.All(char.IsAsciiLetter) ? card.idCountry : "";
        card.c = Math.Clamp(card.c, 0, MaxLevel);
        card.d = Math.Clamp(card.d, 0, MaxStars);
        card.b = Math.Clamp(card.b, 0, MaxEndlessPoints);
        card.winRate = Math.Clamp(card.winRate, 0, 100);
        card.a = User.ScoreOf(card.c, card.d, card.b);
        card.weight = card.a;
        card.isPro = old is { isPro: true };
        card.proTitle = old?.proTitle ?? "";
        // These account details are private, and their length is not limited.
        card.uf = null;
        card.e = Math.Clamp(card.e, 0, MaxPower);
        card.f = Math.Clamp(card.f, 0, MaxPower);
        card.g = Math.Clamp(card.g, 0, MaxPower);
        card.h = ClampValue(card.h);
        card.vip = ClampValue(card.vip);
        card.userLv = ClampValue(card.userLv);
        card.br = ClampValue(card.br);
        card.lastSeasonTitle = ClampValue(card.lastSeasonTitle);
        card.fvShip = ClampValue(card.fvShip);
        card.fvShipSkin = ClampValue(card.fvShipSkin);
        card.fvWings = ClampValue(card.fvWings);
        card.offlineAvatar = ClampValue(card.offlineAvatar);
        card.pu = ClampValue(card.pu);
        card.pl = ClampValue(card.pl);
        card.pu1 = ClampValue(card.pu1);
        card.pu2 = ClampValue(card.pu2);
        card.listEvolve = ClampValues(card.listEvolve, Ships);
        card.listDroneSkin = ClampValues(card.listDroneSkin, Drones);
        card.listExpertItem = ClampValues(card.listExpertItem, ExpertItems);
        card.listTalentLevel = ClampValues(card.listTalentLevel, Talents);
        card.ns = ClampValues(card.ns, LaterShips);
        card.co = ClampValues(card.co, Ships);
        store.Put(id, card);
        return card;
    }

    /// <summary>Sets the title on a player's card. An empty text removes it.</summary>
    public bool SetTitle(string id, string title)
    {
        if (store.Find<UserScore>(id) is not { } card)
            return false;
        card.proTitle = CleanName(title, MaxNameLength);
        card.isPro = card.proTitle != "";
        store.Put(id, card);
        return true;
    }

    static int[] ClampValues(int[] values, int length)
    {
        Array.Resize(ref values, length);
        return Array.ConvertAll(values, ClampValue);
    }

    /// <summary>Limits a value. Negative numbers stand for none.</summary>
    static int ClampValue(int value) => Math.Clamp(value, -1, MaxValue);

    /// <summary>Some languages combine several characters into one visible letter.</summary>
    const int CharsPerLetter = 4;

    /// <summary>Cleans the name of a player or clan: one line without tags and hidden characters.</summary>
    /// <param name="maxLetters">In visible letters, as the input fields count them.</param>
    public static string CleanName(string text, int maxLetters) =>
        Cut(PlainWords.Name(text, CharsPerLetter * maxLetters), maxLetters);

    /// <summary>
    /// Cleans a message between players. Tags are kept, because games show such messages as plain text.
    /// </summary>
    /// <param name="maxLetters">In visible letters, as the input fields count them.</param>
    public static string CleanMessage(string text, int maxLetters) =>
        Cut(PlainWords.Of(text, CharsPerLetter * maxLetters), maxLetters);

    static string Cut(string clean, int maxLetters) =>
        Fits(clean, maxLetters) ? clean : new StringInfo(clean).SubstringByTextElements(0, maxLetters);

    public static bool Fits(string text, int maxLetters) =>
        text.Length <= CharsPerLetter * maxLetters && new StringInfo(text).LengthInTextElements <= maxLetters;
}
