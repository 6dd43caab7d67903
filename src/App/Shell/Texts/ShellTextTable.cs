namespace NV.Managers;

/// <summary>Screen by screen, with their Spanish forms. Values stand where {0}, {1} … do, which the Spanish text may turn round.</summary>
static class ShellTextTable
{
    public static readonly (string English, string Spanish)[] All =
    [
        // Signing in
        ("Site Code", "Código escolar"),
        ("Site Code:", "Código escolar:"),
        ("User name", "Usuario"),
        ("Password", "Contraseña"),
        ("Let’s go", "¡Vamos!"),
        ("Scan my card", "Leer tarjeta"),
        ("<b>Version:</b> {0}", "<b>Versión:</b> {0}"),
        ("The camera doesn't work. Type your name and password.", "La cámara no funciona. Escribe tu usuario y tu contraseña."),
        ("Do you want to sign in?", "¿Quieres entrar?"),
        ("Yes", "Sí"),
        ("No", "No"),
        ("Nuvela Learning Portal", "Portal de Nuvela"),

        // Why a sign-in failed
        (StaticData.TeacherLoginError, "Las cuentas de maestros no se pueden usar aquí. Usa el Portal de Nuvela."),
        (StaticData.UserPassLoginError, "El usuario, la contraseña o el código escolar no son correctos. Después de muchos intentos fallidos, la cuenta se bloquea por un rato."),
        (StaticData.TooManyLoginAttemptsError, "Tu cuenta se bloqueó por un rato porque hubo muchos intentos fallidos. Inténtalo de nuevo en 2 minutos."),
        (StaticData.UserLockedError, "Tu cuenta está bloqueada por un rato. Inténtalo de nuevo en unos minutos."),
        (StaticData.SiteCodeError, "Puede que el código escolar no sea correcto. Si no estás seguro de cuál es, comunícate con <color=blue><u><link=\"support\">Atención al cliente</link></u></color>."),
        (StaticData.InternetNotConnectedError, "No hay conexión a internet"),
        ("Error Code: {0}. Please try again later.", "Código de error: {0}. Inténtalo de nuevo más tarde."),
        ("Failed to redeem one time token", "Este enlace para entrar ya no sirve"),
        ("Invalid Activity Specified.", "La actividad indicada no es válida."),

        // Choosing a product
        ("Hi, {0}! What shall we do?", "¡Hola, {0}! ¿Qué hacemos?"),
        ("Stories to read", "Para leer"),
        ("Reading check", "Prueba"),
        ("More to explore", "Para explorar"),
        (ProductSelectionAdapter.NoProducts, "Este estudiante no tiene productos asignados. Si no puedes registrar al estudiante o asignarle productos, comunícate con el administrador de Nuvela Learning de tu escuela o visita {0}"),
        (ProductSelectionAdapter.SomeDisabled, "Uno o más de los productos asignados no están disponibles para este estudiante. Haz clic en un producto bloqueado para saber más, y comunícate con el administrador de Nuvela Learning de tu escuela o visita {0}"),
        (ProductSelectionAdapter.NoneSupported, "Los productos asignados a este estudiante no se pueden usar con esta forma de entrar. Si no puedes registrar al estudiante o asignarle productos, comunícate con el administrador de Nuvela Learning de tu escuela o visita {0}"),

        // Why a product is locked
        ("{0} not enabled!", "¡{0} no está activado!"),
        ("{0} is not enabled. Reason: {1}", "{0} no está activado. Motivo: {1}"),
        ("Contact Nuvela Learning Support for help resolving this issue.", "Comunícate con el soporte de Nuvela Learning para resolverlo."),
        ("Not Rostered with NORVA!", "¡Sin registro en NORVA!"),
        ("Student must be rostered with NORVA before they can use {0}.", "El estudiante debe estar registrado en NORVA para usar {0}."),
        ("Please make sure you are properly rostered with NORVA before attempting to use {0}. If you still need assistance, contact Nuvela Learning Support.",
            "Asegúrate de estar bien registrado en NORVA antes de usar {0}. Si aún necesitas ayuda, comunícate con el soporte de Nuvela Learning."),
        ("Sextant K-12 assessment required!", "¡Falta la evaluación Sextant K-12!"),
        ("Students must complete the Sextant benchmark assessment before they can use {0}.", "Los estudiantes deben completar la evaluación Sextant antes de usar {0}."),
        ("If the student already finished the test, please wait 10 minutes for {0} to unlock.", "Si el estudiante ya terminó la prueba, espera 10 minutos a que se desbloquee {0}."),
        ("NORVA Growth Assessment Required!", "¡Falta la evaluación NORVA Growth!"),
        ("Students must complete the NORVA Growth test before they can use {0}.", "Los estudiantes deben completar la prueba NORVA Growth antes de usar {0}."),
        ("Nuvela Tildo Benchmark Assessment Required!", "¡Falta la evaluación de Nuvela Tildo!"),
        ("Students must complete the Nuvela Tildo Benchmark test before they can use {0}.", "Los estudiantes deben completar la prueba de Nuvela Tildo antes de usar {0}."),
        ("If the test was completed today, please wait until tomorrow to use {0}.", "Si la prueba se completó hoy, espera hasta mañana para usar {0}."),
        ("Assessment required!", "¡Falta una evaluación!"),
        ("Unknown Assessment required before access to {0} is allowed.", "Hace falta una evaluación desconocida para poder usar {0}."),
        ("If the student already finished assessment, please wait 10 minutes for {0} to unlock.", "Si el estudiante ya terminó la evaluación, espera 10 minutos a que se desbloquee {0}."),
        ("Take Test", "Hacer la prueba"),

        // A teacher works as a student
        ("{0} is using the application as {1}@{2}", "{0} está usando la aplicación como {1}@{2}"),

        // Over an activity
        ("Pause", "Pausa"),
        ("Keep going", "Continuar"),
        ("Logout", "Salir"),
        ("Try again", "Reintentar"),
        ("Back to Home", "Volver al inicio"),
        ("Show the activity", "Mostrar la actividad"),
        ("Stop showing", "Dejar de mostrar"),
        ("Credits", "Créditos"),
        ("Close", "Cerrar"),
        ("Details", "Detalles"),
        ("Version: {0}", "Versión: {0}"),
        ("Media Version: {0}", "Contenido: {0}"),
        ("State: {0}", "Estado: {0}"),
        ("Daily Minutes: {0}", "Minutos de hoy: {0}"),
        ("Weekly Minutes: {0}", "Minutos de la semana: {0}"),
        ("Unable to get session start time", "No se sabe cuándo empezó la sesión"),

        ("Settings", "Ajustes"),
        ("Sound", "Sonido"),
        ("Captions", "Subtítulos"),
        ("Reader", "Lector"),
        ("Time", "Tiempo"),
        ("Voice", "Voz"),
        ("Sounds", "Sonidos"),
        ("Music", "Música"),
        ("Read aloud", "Leer en voz alta"),
        ("Speed", "Velocidad"),
        ("Time to think", "Tiempo extra"),
        ("All to full", "Al máximo"),

        ("Hi, {0}!", "¡Hola, {0}!"),
        ("If you do not continue, you will be automatically logged out in {0}", "Si no sigues, se cerrará tu sesión en {0}"),
        ("Dev mode enabled, timeout disabled", "Modo de desarrollo: la sesión no se cierra sola"),

        ("Just a moment …", "Un momento …"),
        ("Your connection is slow …", "La conexión está lenta …"),
        ("That didn't work", "Algo no funcionó"),
        ("Please try again in a moment.", "Vuelve a intentarlo en un momento."),
        ("Response Code: {0}", "Código de respuesta: {0}"),
        ("Failed URL: {0}", "Dirección: {0}"),
        ("End", "Salir"),
        ("Ready?", "¿Listo?"),
        ("Continue", "Continuar"),
    ];
}
