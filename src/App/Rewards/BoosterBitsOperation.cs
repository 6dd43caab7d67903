namespace NV.Managers;

/// <summary>The reasons for which the balance changes.</summary>
public enum BoosterBitsOperation { GeneralOperation, ItemBought, ItemSold, ActivityCompleted, TeacherAssigned, AdminOverride }
