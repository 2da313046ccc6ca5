namespace Vantorix.Game;

/// <summary>
/// Keys of the details in a message of the profile log. They are sent by member name, and short because every message
/// has several. Some have more than one meaning, which depends on the kind of message.
/// </summary>
public enum ProfileLogParameter
{
    ac, // Achievement
    ai, // Id of the action, or the award of a world boss
    ak, // Active skills of Universe X
    akl, // Levels of the active skills
    am, // Amount
    at, // Item that clan members give each other
    av, // Version of the game
    b, // Points in the endless mode
    bo, // Boss
    bp, // Battle pass
    bt, // Binding token, which links all changes caused by one action
    c, // Campaign level, or chapter of Universe X
    ca, // Price
    cd, // Code of a gift link
    ch, // All chests
    clt, // Always 1
    co, // Country, or pack that was bought
    cp, // Combat power
    cr, // Crystals
    ct, // Chest, or another kind of thing
    d, // Correction of the clock in seconds
    da, // Date or day
    db, // Difficulty of a boss, or whether a reward was doubled
    dc, // Difficulty of the campaign, or day of the last daily gift
    dd, // Stars of all modes
    di, // Drone
    dl, // All drones
    dm, // Difficulty of a mission or challenge
    dr, // Number of the next daily gift
    ds, // Power of a drone's skin
    dt, // Further details, or the text of a correction
    du, // Duration in seconds, or how a drone's skin was unlocked
    dy, // Day of the year, or number of days played
    ec, // Event coins
    ei, // Expert item
    en, // Event
    es, // Source of event coins, or all evolve stones
    gm, // Game mode
    hp, // Health that is left, or the share that was lost
    ht, // Kind of golden ship, or all golden ships
    id, // Which of several things, depending on the message
    it, // Items, or category of a purchase
    k, // Season that has ended
    ld, // Difficulty of a level
    lg, // League
    lv, // Level
    mhp, // Maximum health
    mi, // Match
    pa, // Amount before the change
    pc, // Card pieces
    pi, // Pilot, pack, or kind of race
    pk, // Passive skills of Universe X
    pkl, // Levels of the passive skills
    pl, // All pilots
    pt, // Kind of match, or parts of golden ships
    qi, // Quest
    ri, // Slot of a wheel, or reward of a chapter
    rk, // Rank
    rp, // Rewards
    rs, // All other resources, or season of the boss rush
    rt, // What was paid with, result of a race, or seconds of a rental
    rw, // Amount of a reward
    sb, // Limit of a ship's power
    se, // Evolve stage
    si, // Skin, slot, or account
    sk, // Product
    sl, // All ships
    sn, // Season of the battle pass
    sp, // Power of a ship or drone
    sr, // Source or reason
    ss, // Power of a ship's skin
    ssr, // Transaction that the change belongs to
    st, // Ship, evolve stone, or wheel
    ta, // Amount after the change, or currency for a card
    td, // Whether the change had no binding token of its own
    tg, // Kind of resource
    ti, // Kind or number, depending on the message
    tk, // Drone tickets
    tl, // Prize of the lucky bonus, or all talents
    tm, // Currency
    tr, // Id of a purchase
    tw, // Number of wins
    ud, // Difference from UTC in seconds
    ut, // How a ship's skin was unlocked
    v, // Value or version
    vl, // VIP level, or reward of the battle pass
    vp, // VIP points
    vt, // Kind of free gift
    vw, // How often a free gift was claimed
    w, // Whether the player has won, or the wave that was reached
    wd, // Duration of each wave
    wi, // Id of each wave
    wp, // Weapon
    wt, // Outcome of a boss rush
    wv, // Wave
    xat, // Free gift of Universe X
    xdv, // Free gifts left in Universe X
    xl, // All expert items
}
