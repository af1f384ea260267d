import { page } from '@renderer/foundation/routes/pages';

const login = () => import('./login-page').then(({ LoginPage }) => <LoginPage />);

/** Shown without the application frame and its gates. */
export const businessSetupWindowRoutes = [
  page('/login', login),
  page('/ftlogin', login),
  page('/forgot-password', () =>
    import('./forgot-password-page').then(({ ForgotPasswordPage }) => <ForgotPasswordPage />),
  ),
];
